#pragma once

// A developer's tool: writes qzbase64 copies of the tables in the tool folder's "xml" to
// "xml_encrytion/xml". The game itself reads plain tables only.
class FileEncryption {
public:
    static void encryptXMLFiles();
};
