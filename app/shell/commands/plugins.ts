import type { CommandPlugin } from "../../core/application/AppCommandRouter";
import { listsPlugin } from "../../lists/listsPlugin";

/** The areas that carry out commands, one line each. */
export const commandPlugins: readonly CommandPlugin[] = [listsPlugin];
