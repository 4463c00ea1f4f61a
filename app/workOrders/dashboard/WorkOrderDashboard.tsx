/** Open work orders of all locations. */
export const WorkOrderDashboard = () => null;
