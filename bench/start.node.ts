import { application } from "./application.node";
import { comparisons } from "./comparisons";
import { type Failed, measure, type Measured } from "./measure";

const wanted = process.argv[2] ?? "";
const report = (row: Measured | Failed) =>
  new Promise((resolve) => process.send?.(row, undefined, undefined, resolve));

await measure(comparisons, "Node", wanted, report);
await measure(application, "Chromium", wanted, report);
// What a failed comparison has started would go on.
process.exit();
