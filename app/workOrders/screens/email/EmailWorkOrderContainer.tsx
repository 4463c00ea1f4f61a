/** Sends the work order of the route to whom it concerns. */
export const EmailWorkOrderContainer = () => null;
