import { sqlite } from "./platform/sqlite";

// In a browser the database takes longest to start and everything waits for it, so the page begins with it, while the rest
// is still being read. What fails here fails again, and is told, when start-up asks for it.
void sqlite.list().catch(() => []);
void import("./index");
