export interface Named {
  readonly firstName?: string | null;
  readonly lastName?: string | null;
}

/** Empty for nobody. */
export const getFullName = (person: Named | null | undefined): string =>
  [person?.firstName, person?.lastName].filter(Boolean).join(" ");

/** As lists of people are sorted by: "Ruiz, Ana". */
export const getFullNameReversed = (person: Named | null | undefined): string =>
  [person?.lastName, person?.firstName].filter(Boolean).join(", ");
