export { connectDB } from "./connectDB";
export { initialSync } from "./initialSync";
export { syncRoot } from "./state/rootTask";
