/** Open work orders, and beside them the one of the route. */
export const WorkOrderInstancesContainer = () => null;
