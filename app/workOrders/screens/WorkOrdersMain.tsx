/** The start of the area. */
export const WorkOrdersMain = () => null;
