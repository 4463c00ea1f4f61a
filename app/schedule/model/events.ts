import { getConnectionNodes } from "../../graphql/client/connections";
import { ShiftStatus } from "../enums";
import type { AllowedShiftStatus, Connection, FormattedShift, PersonId, ScheduleEvent } from "./records";
import { rawToFormattedShift } from "./shifts";
import { isPerson } from "./shiftStatus";

export interface TimeOffMark {
  readonly id: string;
  readonly type: string | null;
  readonly startTimestamp: number;
  readonly endTimestamp: number;
  readonly isApproved: boolean | null;
}

interface FormattedEvents {
  /** Sorted by their start. */
  readonly shifts: readonly FormattedShift[];
  readonly timeOff: readonly TimeOffMark[];
}

/** Where the coworker's shift of a trade can be told apart from the person's own, it is added. */
export const formatRawAllScheduleEvents = (
  allScheduleEvents: Connection<ScheduleEvent>,
  personId: PersonId,
  allowedStatus?: AllowedShiftStatus,
): FormattedEvents => {
  const events = getConnectionNodes(allScheduleEvents);
  const shifts = events
    .flatMap(({ scheduleShift: shift }) => {
      if (!shift) return [];
      const { swapRequest } = shift;
      const isOffering = isPerson(swapRequest?.originalShiftOwner, personId);
      const other = isOffering ? swapRequest?.requestedShift : swapRequest?.scheduleShift;
      // The server gives one of a trade's two shifts as an event. The other one stands only in its trade.
      return other && allowedStatus?.[ShiftStatus.GhostTrade] ? [shift, { ...other, swapRequest }] : [shift];
    })
    .map((shift) => rawToFormattedShift(shift, personId, allowedStatus));
  const timeOff = events.flatMap(({ scheduleAvailability: availability }) =>
    availability
      ? {
          id: availability.id,
          type: availability.type ?? null,
          startTimestamp: availability.startTimestamp ?? 0,
          endTimestamp: availability.endTimestamp ?? 0,
          isApproved: availability.isApproved ?? null,
        }
      : [],
  );
  return { shifts: shifts.toSorted((one, other) => one.startTimestamp - other.startTimestamp), timeOff };
};

/** The last day whose schedule is published. */
export const getLastScheduleDay = (
  allScheduleDays: Connection<{ readonly dayTimestamp?: number | null }>,
): number | null => {
  const days = getConnectionNodes(allScheduleDays).flatMap(({ dayTimestamp }) => dayTimestamp ?? []);
  return days.length > 0 ? Math.max(...days) : null;
};
