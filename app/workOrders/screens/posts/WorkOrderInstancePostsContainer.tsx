/** What people say about the work order of the route. */
export const WorkOrderInstancePostsContainer = () => null;
