import { comparisons } from "./comparisons";
import { measure } from "./measure";

await measure(comparisons, "Node", process.argv[2] ?? "", (measured) => process.send?.(measured));
