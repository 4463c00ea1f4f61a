/*
 * Gives the shared button group sample an entry of its own in the sandbox.
 */
import { ListItemButtonGroupSandbox } from "../samples/ListItemButtonGroupSandbox";
import type { SandboxEntry } from "../types";

const listItemButtonGroup: SandboxEntry = {
  name: "ListItemButtonGroup",
  components: { ListItemButtonGroup: ListItemButtonGroupSandbox },
};

export default listItemButtonGroup;
