export { Tag } from "./Tag";
export { TaskGroup } from "./TaskGroup";
export { type Task, TaskItem } from "./TaskItem";
