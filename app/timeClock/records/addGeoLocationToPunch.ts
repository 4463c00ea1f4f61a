import { graphql } from "relay-runtime";
import { attempt } from "../../core/async/attempt";
import { GeoLocationType } from "../../database/entities/company";
import { commitInBackground } from "../../graphql/client/mutations";
import { clock } from "../../platform/clock";
import { type DevicePosition, position } from "../../platform/position";
import type { TimeClockModal_updateClockPunchWithGeoLocation_Mutation as Mutation } from "./__generated__/TimeClockModal_updateClockPunchWithGeoLocation_Mutation.graphql";

const LONGEST_WAIT = 30_000;

/** Gives null if the position is unknown, or the application may not know it. */
const readPosition = (): Promise<DevicePosition | null> =>
  new Promise((resolve) => {
    const end = (found: DevicePosition | null) => {
      stop();
      clock.clearTimeout(timer);
      resolve(found);
    };
    const timer = clock.setTimeout(() => end(null), LONGEST_WAIT);
    const stop = position.watch(end);
  });

/**
 * Adds the position to a stored punch once it is known. The punch counts without it, so nobody waits for this.
 * `punchId` is a global id.
 */
export const addGeoLocationToPunch = async (
  punchId: string,
  geoLocationKey: "inGeoLocationId" | "outGeoLocationId",
): Promise<void> => {
  const place = await readPosition();
  if (!place) return;
  const { longitude, latitude } = place;
  await attempt("PUNCH_POSITION_NOT_SAVED", () =>
    commitInBackground<Mutation>({
      mutation: graphql`
        mutation TimeClockModal_updateClockPunchWithGeoLocation_Mutation(
          $input: UpdateClockPunchWithGeoLocationInput!
        ) {
          updateClockPunchWithGeoLocation(input: $input) {
            clockPunch {
              id
            }
          }
        }
      `,
      variables: {
        id: punchId,
        geoLocationKey,
        geoLocationType: GeoLocationType.CLOCK_PUNCH,
        longitude,
        latitude,
      },
    }),
  );
};
