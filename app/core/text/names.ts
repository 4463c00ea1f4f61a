export interface Named {
  readonly firstName?: string | null;
  readonly lastName?: string | null;
}

/** Without the blanks that keyboards add, which names of older versions have. */
const join = (names: readonly (string | null | undefined)[], separator: string): string =>
  names
    .map((name) => name?.trim())
    .filter(Boolean)
    .join(separator);

/** Empty for nobody. */
export const getFullName = (person: Named | null | undefined): string =>
  join([person?.firstName, person?.lastName], " ");

/** As lists of people are sorted by: "Ruiz, Ana". */
export const getFullNameReversed = (person: Named | null | undefined): string =>
  join([person?.lastName, person?.firstName], ", ");
