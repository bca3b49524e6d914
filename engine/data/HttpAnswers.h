#pragma once

namespace http {

void deliverAnswers(); // once a frame: runs the handlers of what host::answer() has collected

} // namespace http
