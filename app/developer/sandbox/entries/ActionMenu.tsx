import { ActionMenu } from "../../../components/ActionMenu";
import type { SandboxEntry } from "../types";

const ACTIONS = [
  { id: 0, icon: "plus", label: "Add a gateway" },
  { id: 1, icon: "delete", label: "Remove gateways" },
] as const;

const ActionMenuSandbox = () => <ActionMenu actions={ACTIONS} onPress={() => {}} />;

const actionMenu: SandboxEntry = { name: "Action Menu", components: { ActionMenuSandbox } };

export default actionMenu;
