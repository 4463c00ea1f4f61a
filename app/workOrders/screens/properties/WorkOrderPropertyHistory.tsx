/** What the property of the route was before. */
export const WorkOrderPropertyHistory = () => null;
