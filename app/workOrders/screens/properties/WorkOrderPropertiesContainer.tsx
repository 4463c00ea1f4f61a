/** What is to be filled in on the work order of the route, and the button that closes it. */
export const WorkOrderPropertiesContainer = () => null;
