package com.tolvane.helper;

/** What the desktop program does for the Java side. Written in host/JavaMachine.cpp; for the game's thread only. */
final class Desktop {
    private Desktop() {}

    static native String setting(String name, String otherwise);

    /** Where the saved data lies; ends in a separator. */
    static native String dataFolder();

    /** The game's wall clock in milliseconds, which follows the frames in tests and off-screen runs. */
    static native long now();

    /** Covers the screen with a heading and a line below it. An empty heading takes the cover away. */
    static native void showPanel(String heading, String detail);

    /** Shows one line near the bottom of the screen. An empty text takes it away. */
    static native void showTip(String text);

    /** Sends the game to the background and brings it back, as a visit to another application does. */
    static native void leaveAndReturn();

    /** Ends the program after this frame. */
    static native void quit();

    static native void log(String line);
}
