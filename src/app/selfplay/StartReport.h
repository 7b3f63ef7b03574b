#pragma once

/// Runs the program in real time until the login screen can be used. Prints "first frame" when the first picture is
/// drawn and "login" at the end; whoever started it takes the time.
void ReportStart();
