/** A work order that is there already. */
export const EditWorkOrder = () => null;
