/**
 * Names for samples, such as the person in the time-off requests.
 */
export const ANA = { firstName: "Ana", lastName: "Ruiz" };
export const TOM = { firstName: "Tom", lastName: "Becker" };
export const PRIYA = { firstName: "Priya", lastName: "Raman" };
export const AIKO = { firstName: "Aiko", lastName: "Mori" };
