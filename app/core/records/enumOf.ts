/** A record whose members are their own names. */
export const enumOf = <const Name extends string>(...list: readonly Name[]): { readonly [N in Name]: N } =>
  Object.fromEntries(list.map((name) => [name, name])) as { readonly [N in Name]: N };
