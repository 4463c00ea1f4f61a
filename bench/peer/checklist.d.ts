interface Given {
  readonly itemTypes: Readonly<Record<string, number>>;
  readonly toGlobalId: (typeName: string, id: string) => string;
  readonly read: (sql: string) => Promise<unknown>;
}

/** Creates a function that answers queries about one checklist with the library join-monster. */
export function createPeer(
  given: Given,
): (text: string, variables: Readonly<Record<string, unknown>>) => Promise<unknown>;
