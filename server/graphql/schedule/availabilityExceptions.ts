/*
 * Answers queries about exceptions to somebody's availability and lets them be created, changed,
 * cancelled and decided on. Each change starts from requireSeenPlan or decidePlan, is saved, and
 * then passes through payloadOf, which builds the common answer. Changes are saved with the
 * context `there` that came with the plan, while the answer is built for the one that asked.
 */
import { GraphQLError } from "graphql";
import type { AvailabilityPlan } from "../../data/scheduling";
import { pageOf } from "../connections";
import type { Answers, ServerContext } from "../context";
import { rowNamedBy } from "../rows";
import { firstDecision } from "./decisions";
import { availabilitiesOf, newPlan } from "./planInput";
import {
  DAY,
  decidePlan,
  dropChanged,
  findPlan,
  findPlans,
  keepApproved,
  plansFor,
  requireSeenPlan,
  savePlan,
  showPlan,
} from "./plans";
import { choosesPlaces, chosenPlaces } from "./workplaces";

const KIND = "AvailabilityException";

/**
 * Expects an exception that is saved already. dropChanged runs before the person's list is read,
 * so the answer shows what it leaves behind.
 */
function payloadOf(context: ServerContext, exception: AvailabilityPlan) {
  dropChanged(context, KIND, exception);
  return {
    scheduleAvailabilityException: showPlan(context, KIND, exception),
    scheduleAvailabilityExceptions: findPlans(context, KIND, { personId: exception.personId }),
  };
}

/**
 * An exception must have an end, unlike a plan in general, whose endTime may be null. An end equal
 * to the start is allowed.
 */
function requireSpan({ startTime, endTime }: Pick<AvailabilityPlan, "startTime" | "endTime">): void {
  if (endTime === null || endTime < startTime) throw new GraphQLError("The last day is before the first one");
}

export const availabilityExceptionAnswers: Answers = {
  Query: {
    scheduleAvailabilityException(_, { id }, context) {
      // When no plan is found, that empty result is the answer, and no error is thrown.
      const known = findPlan(context, KIND, id);
      return known && showPlan(context, KIND, known.plan);
    },
    allScheduleAvailabilityExceptions: (_, args, context) => pageOf(plansFor(context, KIND, args), args),
  },
  ScheduleAvailabilityException: {
    person: rowNamedBy("Person", "personId"),
    approver: rowNamedBy("Person", "approverId"),
  },
  Mutation: {
    createScheduleAvailabilityException(input, context) {
      // An exception that is to be replaced is checked before the new one is made, so a refusal
      // leaves nothing saved.
      const { replacedId } = context.seen;
      if (replacedId) requireSeenPlan(context, KIND, replacedId);
      const exception = newPlan(context, input);
      requireSpan(exception);
      return payloadOf(context, savePlan(context, KIND, exception));
    },
    /** Somebody who only ends an exception, on its last day at the latest, needs no manager for that. */
    updateScheduleAvailabilityException(input, context) {
      const { there, plan } = requireSeenPlan(context, KIND, input.id);
      const { isApproved, scheduleAvailabilities, startTimestamp, endTimestamp, intervalAmount } = input;
      // What the input leaves out keeps its present value, so the comparisons below see the
      // exception as it would be afterwards.
      const changes = {
        startTime: startTimestamp ?? plan.startTime,
        endTime: endTimestamp ?? plan.endTime,
        intervalAmount: intervalAmount ?? plan.intervalAmount,
        locationIds: choosesPlaces(input)
          ? chosenPlaces(context, plan.personId, input).map(({ locationId }) => locationId)
          : plan.locationIds,
        availabilities: scheduleAvailabilities
          ? availabilitiesOf(scheduleAvailabilities)
          : plan.availabilities,
      };
      // Places may be given up but not added. The end may be earlier, or later by less than one
      // DAY: for an end at E, E + DAY - 1 still counts as ending it, and E + DAY needs a decision.
      const onlyEnds =
        !scheduleAvailabilities &&
        changes.locationIds.every((id) => plan.locationIds.includes(id)) &&
        changes.startTime === plan.startTime &&
        changes.intervalAmount === plan.intervalAmount &&
        Number(changes.endTime) < Number(plan.endTime) + DAY;
      requireSpan(changes);
      // No decision is merged in here, so the exception keeps the status it has. With isApproved
      // set, the change takes the longer way below.
      if (onlyEnds && !isApproved) return payloadOf(context, savePlan(there, KIND, plan, changes));
      // Comes before anything is written, because it can refuse, for instance when managers try to
      // approve their own exception.
      const decision = firstDecision(there, plan.personId, isApproved);
      keepApproved(there, KIND, plan);
      return payloadOf(context, savePlan(there, KIND, plan, { ...changes, ...decision }));
    },
    deleteScheduleAvailabilityException(input, context) {
      const { there, plan } = requireSeenPlan(context, KIND, input.id);
      // Cancelling saves a new status and keeps the record.
      return payloadOf(context, savePlan(there, KIND, plan, { status: "CANCELED" }));
    },
    approveScheduleAvailabilityException: (input, context) =>
      payloadOf(context, decidePlan(context, KIND, true, input)),
    denyScheduleAvailabilityException: (input, context) =>
      payloadOf(context, decidePlan(context, KIND, false, input)),
  },
};
