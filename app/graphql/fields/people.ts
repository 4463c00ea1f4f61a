import { parseGlobalIds } from "../execution/ids";
import { allOf, anyOf, sql } from "../execution/sql";
import { activeRows, byId, defaultOrderBy, type RootFields } from "./rootField";

export const peopleFields = {
  people: {
    where: (person, { args: { filter } }) =>
      allOf(
        sql`${person}.active = 1 AND ${person}.hidden = 0`,
        filter?.personIds && sql`${person}.id IN ${anyOf(parseGlobalIds(filter.personIds))}`,
        filter?.roleIds &&
          sql`${person}.id IN (SELECT personId FROM Person_Has_Group WHERE groupId IN ${anyOf(parseGlobalIds(filter.roleIds))})`,
        !filter?.includePersonsWithNoRole &&
          sql`${person}.id IN (SELECT personId FROM Person_Has_Group link JOIN "Group" role ON role.id = link.groupId
            WHERE link.active = 1 AND role.active = 1)`,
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
