/** Of the window. A wider one has room for the menu beside the component. */
export const PHONE_WIDTH = 600;
