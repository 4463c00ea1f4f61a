/** The first route. Areas that decide about it join here. */
export const getStartRoute = (): string => "/home";
