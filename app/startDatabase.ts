import { startEarly } from "./platform/sqlite";

// Starts the database before the application. It takes longest to start in a browser, and everything waits for it. It
// gets going only while the page is idle, and the application keeps the page busy for a while.
void startEarly().then(() => import("./index"));
