import { getConnectionNodes } from "../../graphql/client/connections";
import type { AllowedShiftStatus, Connection, FormattedShift, PersonId, ScheduleShift } from "./records";
import { determineShiftStatus, isPerson } from "./shiftStatus";

/** First name of the person with whom the shift is traded. */
const findCoworkerFirstName = ({ swapRequest }: ScheduleShift, personId: PersonId): string | null => {
  const { originalShiftOwner, requestedShiftOwner } = swapRequest ?? {};
  const coworker = isPerson(originalShiftOwner, personId) ? requestedShiftOwner : originalShiftOwner;
  return coworker?.firstName ?? null;
};

/** The shift in the form for cards that this person sees. */
export const rawToFormattedShift = (
  shift: ScheduleShift,
  personId: PersonId,
  allowedStatus: AllowedShiftStatus = {},
): FormattedShift => ({
  ...shift,
  ...determineShiftStatus({ shift, personId, allowedStatus }),
  startTimestamp: shift.startTimestamp ?? 0,
  endTimestamp: shift.endTimestamp ?? 0,
  stations: (shift.stations ?? []).flatMap(({ name }) => name ?? []),
  endTimeEstimated: shift.isVolume ?? false,
  coworkerFirstName: findCoworkerFirstName(shift, personId),
});

/** Keeps the order of the server. */
export const formatRawShiftData = (
  connection: Connection<ScheduleShift>,
  personId: PersonId,
  allowedStatus?: AllowedShiftStatus,
): readonly FormattedShift[] =>
  getConnectionNodes(connection).map((shift) => rawToFormattedShift(shift, personId, allowedStatus));
