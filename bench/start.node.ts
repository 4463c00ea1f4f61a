import { application } from "./application.node";
import { comparisons } from "./comparisons";
import { measure, type Measured } from "./measure";

const wanted = process.argv[2] ?? "";
const report = (measured: Measured) => process.send?.(measured);

await measure(comparisons, "Node", wanted, report);
await measure(application, "Chromium", wanted, report);
