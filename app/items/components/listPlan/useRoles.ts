/*
 * Reads the roles with a live query and returns the query beside them, so that a caller can show
 * its state and retry it.
 */
import { graphql } from "react-relay";
import { type Query, useLiveQuery } from "../../../graphql/client";
import type { useRolesQuery, useRolesQuery$data } from "./__generated__/useRolesQuery.graphql";

/**
 * Relay wants the name of the query to begin with the name of its module, so rename both together.
 */
const rolesQuery = graphql`
  query useRolesQuery($mode: ModeInput!) {
    roles(mode: $mode) {
      id
      name
    }
  }
`;

type Roles = NonNullable<useRolesQuery$data["roles"]>;
export type Role = Roles[number];

/** The roles of the location. Null until they have been read. */
export const useRoles = (): { readonly roles: Roles | null; readonly query: Query<unknown> } => {
  const query = useLiveQuery<useRolesQuery>(rolesQuery, {});
  return { roles: query.data?.roles ?? null, query };
};
