/** What work orders can be about. */
export const WorkOrderTemplates = () => null;
