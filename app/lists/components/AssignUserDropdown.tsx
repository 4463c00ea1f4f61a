/** Whom lists are assigned to, above the lists that somebody manages. Still to come. */
export const AssignUserDropdown = () => null;
