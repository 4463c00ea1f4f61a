import { capitalize } from "../text/text";

interface Unit<Name extends string> {
  readonly name: Name;
  /** How many of the common base unit make one of this. */
  readonly factor: number;
}

type Units<Name extends string> = { readonly [Key in Name]: Unit<Key> };

/** An amount in one unit: `quantity.toMegabytes().value`. */
type Quantity<Name extends string> = { readonly value: number } & {
  readonly [Key in Name as `to${Capitalize<Key>}s`]: () => Quantity<Name>;
};

const conversionName = (unit: string): string => `to${capitalize(unit)}s`;

/** A function for each unit of a table, which makes quantities that convert into any other unit of it. */
export const createConverter = <Name extends string>(
  units: Units<Name>,
): { readonly [Key in Name]: (value: number) => Quantity<Name> } => {
  const all = Object.values<Unit<Name>>(units);
  const quantity = (value: number, from: Unit<Name>): Quantity<Name> =>
    Object.assign(
      { value },
      ...all.map((to) => ({
        [conversionName(to.name)]: () => quantity((value * from.factor) / to.factor, to),
      })),
    );
  return Object.fromEntries(all.map((unit) => [unit.name, (value: number) => quantity(value, unit)])) as {
    [Key in Name]: (value: number) => Quantity<Name>;
  };
};
