interface Variable {
  readonly key: string;
  readonly value: unknown;
}

/** What the formulas of a label work with: the variables of one print, and the labels that its price is taken from. */
export class RenderContext {
  readonly parser: { readonly variables: Readonly<Record<string, unknown>> };

  constructor(
    variables: readonly Variable[] = [],
    readonly labels: readonly unknown[] = [],
  ) {
    this.parser = { variables: Object.fromEntries(variables.map(({ key, value }) => [key, value])) };
  }
}
