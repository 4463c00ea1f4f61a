/** A list as the server gives it. */
export const connectionOf = <Node>(...nodes: readonly Node[]) => ({ edges: nodes.map((node) => ({ node })) });
