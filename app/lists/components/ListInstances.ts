/** A column with the lists that the route names, and the open one beside it. Processes are shown as lists, too. */
export { ListInstancesContainer as ListInstances } from "../screens/overview/ListInstancesContainer";
