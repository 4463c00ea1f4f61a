/*
 * Shows one task whose texts and two states come from the sandbox's controls. Pressing it changes
 * nothing; the checked state follows its control alone.
 */
import { TaskItem } from "../../../lists/components/tasks/TaskItem";
import { useBoolean, useText } from "../declarations";
import type { SandboxEntry } from "../types";

const TaskItemSandbox = () => (
  <TaskItem
    title={useText("title text", "Clean the lobby tables.")}
    description={useText("description text", "Parent List | Sub List")}
    isChecked={useBoolean("checked", false)}
    isCollapsed={useBoolean("collapsed", false)}
    onPress={() => {}}
  />
);

const taskItem: SandboxEntry = { name: "Task Item", components: { TaskItemSandbox } };

export default taskItem;
