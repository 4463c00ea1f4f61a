interface Given {
  readonly itemTypes: Readonly<Record<string, number>>;
  readonly toGlobalId: (typeName: string, id: string) => string;
  readonly read: (sql: string) => Promise<unknown>;
}

/** Answers operations about one checklist. */
export function createPeer(
  given: Given,
): (text: string, variables: Readonly<Record<string, unknown>>) => Promise<unknown>;
