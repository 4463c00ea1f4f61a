/** A work order of the route's template, before it is made. */
export const CreateWorkOrder = () => null;
