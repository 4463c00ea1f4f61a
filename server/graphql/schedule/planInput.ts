/*
 * Turns what a client sends about availability into the form that is stored. The entries are
 * validated and given ids, and a new plan adds the person, the locations and the first decision to
 * them. Nothing here saves the plan, but its author is noted as soon as it has an id.
 */
import { GraphQLError } from "graphql";
import { parseGlobalId } from "../../../app/graphql/execution/ids";
import type { RepeatedAvailabilityInput } from "../../../app/graphql/schema/inputs";
import { randomId } from "../../connection/secrets";
import type { AvailabilityPlan, RepeatedAvailability } from "../../data/scheduling";
import { nowIn, type ServerContext } from "../context";
import { noteAuthor } from "./authors";
import { firstDecision, requireSubject } from "./decisions";
import { chosenPlaces } from "./workplaces";

/**
 * Hours of one or two digits on a 24-hour clock: "9:00", "09:00" and "23:59" pass, "24:00" and
 * "9:5" do not.
 */
const CLOCK_TIME = /^([01]?\d|2[0-3]):[0-5]\d$/;

/** An input with the id of a known entry replaces that; the others are new. */
export function availabilitiesOf(
  inputs: readonly RepeatedAvailabilityInput[],
  known: readonly RepeatedAvailability[] = [],
): readonly RepeatedAvailability[] {
  if (inputs.length === 0) throw new GraphQLError("An availability needs days");
  return inputs.map(({ type, allDay, reason, repetition, ...input }) => {
    const { daysOfWeek, intervalAmount, repetitionTimes } = repetition;
    if (daysOfWeek.length === 0 || repetitionTimes.length === 0)
      throw new GraphQLError("An availability needs days and times");
    // The end is a length, not a time of the clock, so it may pass midnight: 21:30 with 240
    // minutes runs until 1:30.
    if (!repetitionTimes.every(({ startTime, timeToEnd }) => CLOCK_TIME.test(startTime) && timeToEnd > 0))
      throw new GraphQLError("An availability needs times of the clock");
    // An id that matches no known entry is dropped for a random one. The ids of single times are
    // kept as they were sent.
    const current = known.find(({ id }) => id === parseGlobalId(input.id));
    return {
      id: current?.id ?? randomId(),
      type,
      allDay: allDay ?? false,
      reason: reason || null,
      repetition: {
        daysOfTheWeek: daysOfWeek,
        intervalAmount: intervalAmount ?? 1,
        repetitionTimes: repetitionTimes.map((time) => ({ ...time, id: time.id || randomId() })),
      },
    };
  });
}

/**
 * Both weeks and exceptions fit in here. Without endTimestamp the plan has no end of its own, and
 * without intervalAmount it repeats at an interval of 1.
 */
interface NewPlan {
  readonly personId: string | null | undefined;
  readonly isApproved: boolean | null | undefined;
  readonly startTimestamp: number;
  readonly endTimestamp?: number;
  readonly intervalAmount?: number;
  readonly scheduleAvailabilities: readonly RepeatedAvailabilityInput[];
  readonly allLocations: boolean | null | undefined;
  readonly locationIds: readonly string[] | null | undefined;
}

/**
 * The person that requireSubject returns, not the one in the input, is used for the locations and
 * for the decision, so all parts of the plan agree on whom it is for.
 */
export function newPlan(context: ServerContext, input: NewPlan): AvailabilityPlan {
  const personId = requireSubject(context, input.personId);
  const time = nowIn(context);
  const id = randomId();
  noteAuthor(context, id);
  return {
    id,
    personId,
    locationIds: chosenPlaces(context, personId, input).map(({ locationId }) => locationId),
    ...firstDecision(context, personId, input.isApproved),
    startTime: input.startTimestamp,
    endTime: input.endTimestamp ?? null,
    intervalAmount: input.intervalAmount ?? 1,
    availabilities: availabilitiesOf(input.scheduleAvailabilities),
    createTime: time,
    // Set when it is saved.
    updateTime: 0,
  };
}
