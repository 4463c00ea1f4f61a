/** Closed work orders, as the server has them. */
export const WorkOrderHistoryContainer = () => null;
