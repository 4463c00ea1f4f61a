/** A column of lists by what the route asks for, and the open one beside it. Processes are lists, too. */
export { ListInstancesContainer as ListInstances } from "../screens/overview/ListInstancesContainer";
