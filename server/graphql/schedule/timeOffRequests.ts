/*
 * Answers the mutations with which people ask for time off or other availability, change it,
 * withdraw it and decide on it. An existing request is found with its places first. Then come the
 * checks of who may act and whether the sender's screen is up to date, and, for new or changed
 * terms, the span and the rules for time off. In each mutation these checks stand before the first
 * `saveRequest`, so a refusal by one of them leaves no location changed. A withdrawal sets rows
 * inactive instead of deleting them.
 */
import { GraphQLError } from "graphql";
import { toGlobalId } from "../../../app/core/globalId";
import { parseGlobalId } from "../../../app/graphql/execution/ids";
import type { Arguments } from "../../../app/graphql/schema/inputs";
import { enums } from "../../../app/graphql/types/enums";
import { getUndecidedLocationIds } from "../../../app/schedule/timeOff/approval";
import { randomId } from "../../connection/secrets";
import type { Row } from "../../data/tables";
import { type Answers, nowIn, type ServerContext } from "../context";
import { isLastAuthor, noteAuthor } from "./authors";
import {
  decidedBy,
  firstDecision,
  makesSchedule,
  requireDecider,
  requireOwnOrScheduler,
  requireSeen,
  requireSubject,
  requireUndecided,
} from "./decisions";
import { columnsOf, decisionOf, REQUEST_TYPE, requireRequest, saveRequest } from "./timeOff";
import { requireTimeOffAllowed } from "./timeOffRules";
import { choosesPlaces, chosenPlaces } from "./workplaces";

/**
 * Equal times are refused too, so the code behind this can count on a span that isn't empty.
 */
function requireSpan(startTime: number, endTime: number): void {
  if (endTime <= startTime) throw new GraphQLError("The end is before the start");
}

/** Checks the rules for time off, which don't bind whoever makes the schedule there. */
function requireAllowed(context: ServerContext, places: readonly ServerContext[], request: Row): void {
  // Other kinds of availability have no notice, blocked days or limits to keep.
  if (request.type !== enums.AvailabilityTypeEnum.TIMEOFF) return;
  // The right is asked for at each location: a manager of Harborside who makes no schedule at the
  // mill is bound by the mill's rules.
  const bound = places.filter((there) => !makesSchedule(there));
  requireTimeOffAllowed(context, bound, {
    id: String(request.id),
    personId: String(request.personId),
    startTime: Number(request.startTime),
    endTime: Number(request.endTime),
  });
}

/**
 * Each location is written before the first row is taken as the answer. `values` may hold just the
 * id and the changed columns if the row exists.
 */
const payloadOf = (context: ServerContext, places: readonly ServerContext[], values: Row) => ({
  scheduleAvailability: places.map((there) => saveRequest(context, there, values))[0],
});

/** What is decided on, in the form that devices compare too. */
const termsOf = ({ type, startTime, endTime }: Row, places: readonly ServerContext[]) => ({
  type,
  startTimestamp: Number(startTime),
  endTimestamp: Number(endTime),
  locationIds: places.map(({ locationId }) => locationId),
});

/**
 * Denials use this input as well.
 */
type Decision = Arguments["Mutation"]["approveAvailabilityRequest"]["input"];

/** Nobody decides on a request, or changes it, over times and locations that are not on their screen. */
function requireSeenRequest(
  { seen: { seenTimes, seenLocationIds } }: ServerContext,
  { places, request }: ReturnType<typeof requireRequest>,
): void {
  // A device may leave out either of the two, as a request with `seenLocationIds` alone can be
  // approved.
  requireSeen(seenTimes, [request.startTime, request.endTime]);
  // Devices know locations by their global ids, rows by plain ones.
  const locationIds = places.map(({ there }) => toGlobalId("Location", there.locationId));
  // Both lists are sorted because the order says nothing about what was seen.
  requireSeen(seenLocationIds?.toSorted(), locationIds.toSorted());
}

/** Finds a request for whoever wants to change or withdraw it. */
function requireRequestToChange(context: ServerContext, id: string) {
  const found = requireRequest(context, id);
  const { request, there } = found;
  // Uses the context of the request's location, as rights at the sender's own location may differ.
  requireOwnOrScheduler(there, String(request.personId));
  // The last author is let through, since their device may send a second change before it has
  // heard what became of the first.
  if (!isLastAuthor(there, String(request.id))) requireSeenRequest(context, found);
  return found;
}

function decide(context: ServerContext, isApproved: boolean, { id, reason }: Decision) {
  const found = requireRequest(context, id);
  const { places, request, there } = found;
  // The order of the three checks settles which message people get. Somebody without the right
  // learns nothing about the decision, and a decision already made is reported with its maker
  // before any talk of changed times.
  requireDecider(there, String(request.personId));
  // A decision whose time the sender has on the screen may be replaced, such as a denial that
  // another manager turns into an approval.
  requireUndecided(there, decisionOf(request), context.seen.approvedTimestamp);
  requireSeenRequest(context, found);
  return payloadOf(
    context,
    places.map((place) => place.there),
    { id: request.id ?? null, ...columnsOf(decidedBy(there, { isApproved, reason })) },
  );
}

export const timeOffRequestAnswers: Answers = {
  Mutation: {
    createScheduleAvailability(input, context) {
      const personId = requireSubject(context, input.personId);
      // The one random id goes to each chosen location and ties the rows together later.
      // `locationId` is missing here because `saveRequest` fills it in.
      const request = {
        id: randomId(),
        companyId: context.companyId,
        personId,
        type: input.type,
        allDay: input.allDay ? 1 : 0,
        startTime: input.startTimestamp,
        endTime: input.endTimestamp,
        reason: input.reason ?? null,
        ...columnsOf(firstDecision(context, personId, input.isApproved)),
        createTime: nowIn(context),
      };
      requireSpan(request.startTime, request.endTime);
      // Needs the person, since the locations are chosen for them and not for whoever enters the
      // request.
      const places = chosenPlaces(context, personId, input);
      requireAllowed(context, places, request);
      return payloadOf(context, places, request);
    },
    /** Another time, kind or location needs a new decision, and so does a request that was denied. */
    updateScheduleAvailability(input, context) {
      const { places, request: current, there: home } = requireRequestToChange(context, input.id);
      const personId = String(current.personId);

      // Where the request counts now. Without a choice in the input it stays there.
      const known = places.map(({ there }) => there);
      const chosen = choosesPlaces(input) ? chosenPlaces(context, personId, input, known) : known;
      // Starts from the current row, so fields that aren't given keep their value. Null counts as
      // not given, which means that a reason can be replaced but not removed with null.
      const request = {
        ...current,
        type: input.type ?? current.type ?? null,
        allDay: input.allDay == null ? (current.allDay ?? null) : input.allDay ? 1 : 0,
        startTime: input.startTimestamp ?? Number(current.startTime),
        endTime: input.endTimestamp ?? Number(current.endTime),
        reason: input.reason ?? current.reason ?? null,
      };
      requireSpan(request.startTime, request.endTime);
      // Compares the terms before and after. A new end makes locations undecided again, a new
      // reason alone does not.
      const undecided = getUndecidedLocationIds(termsOf(current, known), termsOf(request, chosen));
      const { isApproved } = input;
      // Null means that the device shows no decision, and is checked against an approval.
      // Undefined means that it doesn't tell, and skips the check.
      const { approvedTimestamp } = context.seen;
      // Older devices don't tell which decision they show.
      if (undecided.length > 0 && current.approved === 1 && !isApproved && approvedTimestamp !== undefined)
        requireUndecided(home, decisionOf(current), approvedTimestamp);
      // If this is false, `decision` is false too, and spreading it below adds nothing, so the old
      // decision stays as copied from the current row.
      const isNew = undecided.length > 0 || current.approved === 0 || isApproved;
      const decision = isNew && columnsOf(firstDecision(home, personId, isApproved));
      // Locations whose decision still holds aren't checked again. Otherwise correcting the reason
      // of approved time off could fail because the notice has become too short.
      requireAllowed(
        context,
        chosen.filter(({ locationId }) => undecided.includes(locationId)),
        request,
      );
      // Locations that are no longer chosen lose the request. Just `active` changes, and the rest
      // of the row stays.
      for (const there of known)
        if (!chosen.some(({ locationId }) => locationId === there.locationId))
          saveRequest(context, there, { id: current.id ?? null, active: 0 });
      // Noted at each location that keeps the request, because `requireRequestToChange` asks just
      // the first one it finds, and that can be another one next time.
      for (const there of chosen) noteAuthor(there, String(current.id));
      return payloadOf(context, chosen, { ...request, ...decision });
    },
    cancelScheduleAvailabilityRequest(input, context) {
      const { allLocations, locationIds } = input;
      const { places, request } = requireRequestToChange(context, input.id);
      const chosen = allLocations ? [] : (locationIds ?? []).map(parseGlobalId);
      // Without any chosen location nothing is left, so an input that names none withdraws the
      // request everywhere. With Harborside chosen out of Harborside and the mill, the mill is
      // left.
      const left = places.filter(({ there }) => chosen.length > 0 && !chosen.includes(there.locationId));
      for (const place of places)
        if (!left.includes(place)) saveRequest(context, place.there, { id: request.id ?? null, active: 0 });
      for (const { there } of left) noteAuthor(there, String(request.id));
      // Null tells the device to keep the request, as it still counts somewhere.
      return { deletedId: left.length > 0 ? null : toGlobalId(REQUEST_TYPE, String(request.id)) };
    },
    approveAvailabilityRequest: (input, context) => decide(context, true, input),
    denyScheduleAvailabilityRequest: (input, context) => decide(context, false, input),
  },
};
