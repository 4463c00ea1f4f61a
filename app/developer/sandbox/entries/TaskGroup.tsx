/*
 * Shows the task group once with a title and tag that can be edited in the controls, and once as
 * two groups in a column, to see how they stand together. The tasks are fixed data.
 */
import { TaskGroup } from "../../../lists/components/tasks/TaskGroup";
import { useText } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

const doNothing = () => {};
/**
 * Spread into each group, as no sample needs to react to a press or a collapse.
 */
const handlers = { onClearPress: doNothing, onCollapse: doNothing };

const TASKS = [
  { title: "Record temp of the scrambled eggs in warming tray 2", description: "Breakfast" },
  { title: "Queso hold temp", description: "Prep Station" },
];

/**
 * The hooks run while the props are built, so they must stay unconditional and in the same order.
 */
const TaskGroupSandbox = () => (
  <SamplePage>
    <TaskGroup {...handlers} title={useText("title", "Title")} tag={useText("tag", "TAG")} data={TASKS} />
  </SamplePage>
);

const getTasks = (description: string) => [
  { title: "Task 1", description },
  { title: "Task 2", description },
];

const StackedExample = () => (
  <SamplePage>
    <TaskGroup {...handlers} title="Safety" tag="1" data={getTasks("List 1")} />
    <TaskGroup {...handlers} title="Sanitation" tag="2" data={getTasks("List 2")} />
  </SamplePage>
);

const taskGroup: SandboxEntry = { name: "Task Group", components: { TaskGroupSandbox, StackedExample } };

export default taskGroup;
