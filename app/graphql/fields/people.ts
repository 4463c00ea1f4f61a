/*
 * Gives the root fields for people and for the roles, places and devices around them; only the
 * people have a condition built here.
 */
import { parseGlobalIds } from "../execution/ids";
import { allOf, anyOf, oneOf, type Sql, sql } from "../execution/sql";
import { isPunchOf } from "../types/people";
import { activeRows, byId, defaultOrderBy, type RootFields } from "./rootField";

/**
 * A punch without a clockOut is still running. The alias punch must match the name handed to
 * isPunchOf.
 */
const isClockedIn = (person: Sql): Sql =>
  sql`EXISTS (SELECT 1 FROM ClockPunch punch WHERE ${isPunchOf(person, sql`punch`)} AND punch.clockOut IS NULL)`;

export const peopleFields = {
  people: {
    // A hidden person, or one without an active role, comes in only through a running punch, and
    // only if includeClockedIn is set. The personIds and roleIds stand outside that choice, so
    // they narrow clocked-in people as well.
    where: (person, { args: { filter } }) =>
      allOf(
        sql`${person}.active = 1`,
        filter?.personIds && sql`${person}.id IN ${anyOf(parseGlobalIds(filter.personIds))}`,
        filter?.roleIds &&
          sql`${person}.id IN (SELECT personId FROM Person_Has_Group WHERE groupId IN ${anyOf(parseGlobalIds(filter.roleIds))})`,
        oneOf(
          allOf(
            sql`${person}.hidden = 0`,
            !filter?.includePersonsWithNoRole &&
              sql`${person}.id IN (SELECT personId FROM Person_Has_Group link JOIN "Group" role ON role.id = link.groupId
                WHERE link.active = 1 AND role.active = 1)`,
          ),
          filter?.includeClockedIn && isClockedIn(person),
        ),
      ),
    order: defaultOrderBy,
  },
  person: byId,
  roles: activeRows,
  mobileCarriers: activeRows,
  location: byId,
  locations: {},
  devices: {},
  settings: {},
} satisfies RootFields;
