import { download } from "./download";
import { listEngine } from "./listEngine";
import type { Comparison } from "./measure";
import { queries } from "./queries";

/** One file for each topic, in the order of the table. */
export const comparisons: readonly Comparison[] = [...download, ...queries, ...listEngine];
