import { GraphQLError } from "graphql";
import { getId } from "../../../app/core/globalId";
import { sql } from "../../../app/graphql/execution/sql";
import type { LocatedRow, ServerContext } from "../context";
import { isOwnOrScheduler, makesSchedule } from "./decisions";
import { everywhere, locationsOf } from "./places";

/** The locations at which somebody has a role that is used for scheduling. */
export const workplacesOf = (context: ServerContext, personId: string): readonly ServerContext[] =>
  everywhere(context).filter(
    (there) =>
      there.query(
        sql`SELECT 1 AS held FROM Person_Has_Group member
          JOIN "Group" role ON role.id = member.groupId AND role.active = 1
          JOIN GroupLocationSettings settings ON settings.groupId = role.id AND settings.useForScheduling = 1
          WHERE member.personId = ${personId} AND member.active = 1 LIMIT 1`,
      ).length > 0,
  );

/**
 * The locations to choose from for a person's request. With `onlyOwn`, only those whose schedule the asking manager
 * makes.
 */
export const schedulingLocations = (
  context: ServerContext,
  personId: string,
  onlyOwn: boolean,
): readonly LocatedRow[] =>
  locationsOf(workplacesOf(context, personId).filter((there) => !onlyOwn || makesSchedule(there))).toSorted(
    (a, b) => String(a.name).localeCompare(String(b.name)),
  );

interface Choice {
  readonly allLocations?: boolean | null;
  readonly locationIds?: readonly string[] | null;
}

export const choosesPlaces = ({ allLocations, locationIds }: Choice): boolean =>
  Boolean(allLocations || locationIds?.length);

/**
 * The locations that a request is for: this one if it names none. Whoever asks for somebody else may add only locations
 * whose schedule they make to the known ones.
 */
export function chosenPlaces(
  context: ServerContext,
  personId: string,
  { allLocations, locationIds }: Choice,
  known: readonly ServerContext[] = [],
): readonly ServerContext[] {
  const mayChoose = (there: ServerContext) =>
    known.some(({ locationId }) => locationId === there.locationId) || isOwnOrScheduler(there, personId);
  if (locationIds?.length) {
    const ids = locationIds.map(getId);
    const named = everywhere(context).filter(({ locationId }) => ids.includes(locationId));
    if (named.length === 0) throw new GraphQLError("There is no such location");
    if (!named.every(mayChoose)) throw new GraphQLError("UNAUTHORIZED");
    return named;
  }
  const all = allLocations ? workplacesOf(context, personId).filter(mayChoose) : [];
  return all.length > 0 ? all : [context];
}
