import { sqlite } from "./platform/sqlite";

// The database takes longest to start and everything waits for it, so it starts while the rest is still being read. What
// fails here fails again, and is told, when start-up asks for it.
void sqlite.list().catch(() => []);
