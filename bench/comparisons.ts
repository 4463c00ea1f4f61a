import { download } from "./download";
import { fullLists } from "./fullLists";
import { listEngine } from "./listEngine";
import type { Comparison } from "./measure";
import { queries } from "./queries";

/** All comparisons that run in Node and in the browser, in the order of the printed table. */
export const comparisons: readonly Comparison[] = [...download, ...queries, ...listEngine, ...fullLists];
