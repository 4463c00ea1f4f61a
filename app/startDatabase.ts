import { startEarly } from "./platform/sqlite";

// In a browser the database takes longest to start and everything waits for it, so the page begins with it. It gets going
// only while the page is idle, and the application keeps the page busy for a while.
void startEarly().then(() => import("./index"));
