/*
 * Works out what a person may do from their row and their active roles, and refuses requests that
 * go beyond it. The rows are turned into the shape that getPersonRights takes, so the rules
 * themselves are the ones in the app's code. Nothing is cached here: each check reads the database
 * again, so a role that is taken away counts from the next check on.
 */
import { GraphQLError } from "graphql";
import type { FieldMapping } from "../../app/graphql/execution/mapping";
import { peopleTypes } from "../../app/graphql/types/people";
import { getPersonRights, type PersonRights } from "../../app/state/auth/permissions";
import type { LocationDatabase } from "../data/locationDatabase";
import type { Row } from "../data/tables";
import type { ServerContext } from "./context";

/** The fields that stand in columns of a row; all others are null. */
const fieldsOf = <Name extends string>(fields: Readonly<Record<Name, FieldMapping>>, row: Row) =>
  Object.fromEntries(
    Object.entries<FieldMapping>(fields).map(([name, field]) => {
      // Other kinds of fields can't be read from the row alone. They become null, and the caller
      // fills in those it needs.
      if (field.kind !== "column") return [name, null];
      const value = row[field.column] ?? null;
      return [name, field.read ? field.read(value) : value];
    }),
  ) as Readonly<Record<Name, never>>;

/**
 * Nobody, an unknown id and a deactivated person all end with the rights of an empty object. A
 * null id needs no case of its own, since `id = NULL` is never true in SQL.
 */
export function rightsOf(database: LocationDatabase, personId: string | null): PersonRights {
  const [person] = database.query("SELECT * FROM Person WHERE id = ? AND active = 1", personId);
  if (!person) return getPersonRights({});
  // The membership and the role must both be active, so ending either one takes the right away.
  const roles = database.query(
    `SELECT "Group".* FROM Person_Has_Group member JOIN "Group" ON "Group".id = member.groupId
      WHERE member.personId = ? AND member.active = 1 AND "Group".active = 1`,
    personId,
  );
  // The id and sensorsPermissions come after the spread on purpose, so that they replace whatever
  // fieldsOf gave under those names.
  return getPersonRights({
    isCompanyAdmin: person.adminAccess === 1,
    isContentGroupAdmin: person.personHasContentGroupId !== null,
    roles: roles.map((role) => ({
      ...fieldsOf(peopleTypes.Role.fields, role),
      id: String(role.id),
      sensorsPermissions: fieldsOf(peopleTypes.SensorsPermissions.fields, role),
    })),
  });
}

/** Refuses a request that a device makes by itself, with nobody signed in. */
export function requirePerson({ personId }: ServerContext): string {
  if (!personId) throw new GraphQLError("UNAUTHORIZED");
  return personId;
}

/**
 * Answers without throwing, for callers that only need to know; requireRight turns a false into an
 * error.
 */
export const hasRight = (context: ServerContext, isAllowed: (rights: PersonRights) => boolean): boolean =>
  isAllowed(rightsOf(context.database(), context.personId));

/** Refuses what the signed-in person has no right to. The screens don't offer it either. */
export function requireRight(context: ServerContext, isAllowed: (rights: PersonRights) => boolean): void {
  if (!hasRight(context, isAllowed)) throw new GraphQLError("UNAUTHORIZED");
}
