import { GraphQLError } from "graphql";
import { resolvePlainly } from "../../app/graphql/execution/plainResolver";
import { sql } from "../../app/graphql/execution/sql";
import { type Answers, type FieldAnswer, homeOf } from "./context";
import { requirePerson } from "./rights";
import { everywhere } from "./schedule/places";

/**
 * With nobody signed in, a device may know how to reach the people of its own location and what they did there, and of no
 * others.
 */
const ofColleagues: FieldAnswer<Readonly<Record<string, unknown>>> = (person, args, context, info) => {
  if (homeOf(person, context) !== context.locationId) requirePerson(context);
  return resolvePlainly(person, args, context, info);
};

export const peopleAnswers: Answers = {
  Person: {
    /** Devices get the PINs with their location's rows, to check them without a network. Nobody else needs one. */
    pin() {
      throw new GraphQLError("UNAUTHORIZED");
    },
    /** Those of all locations for a person who is asked for by id, since they may pick up shifts at each of them. */
    roles(person, args, context, info) {
      if (info.path.prev?.prev) return resolvePlainly(person, args, context, info);
      const roles = everywhere(context).flatMap((there) =>
        there.query(
          sql`SELECT role.* FROM "Group" role JOIN Person_Has_Group member ON member.groupId = role.id
            WHERE member.personId = ${person.id ?? null} AND member.active = 1 AND role.active = 1`,
        ),
      );
      return [...new Map(roles.map((role) => [role.id, role])).values()];
    },
    emails: ofColleagues,
    phoneNumbers: ofColleagues,
    lastLoginTimestamp: ofColleagues,
    points: ofColleagues,
    latestClockPunch: ofColleagues,
  },
};
