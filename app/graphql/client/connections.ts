/**
 * Lists a connection's nodes in order; a missing connection, edge or node adds nothing.
 */
export interface Connection<Node> {
  readonly edges?: readonly ({ readonly node?: Node | null } | null | undefined)[] | null;
}

export const getConnectionNodes = <Node>(
  connection: Connection<Node> | null | undefined,
): NonNullable<Node>[] => (connection?.edges ?? []).flatMap((edge) => edge?.node ?? []);
