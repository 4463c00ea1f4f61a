/*
 * Answers queries about the weeks in which somebody can work and lets them be created, changed,
 * cancelled and decided on. What is saved passes through payloadOf, except for a cancelled week,
 * whose answer is just its id. Whenever the saved week is approved, whether by a decision or right
 * at its creation or change, the person's older requests of the type UNAVAILABLE are deleted at
 * all the places that `everywhere` gives.
 */
import { toGlobalId } from "../../../app/core/globalId";
import { ScheduleAvailability } from "../../../app/database/entities";
import { sql } from "../../../app/graphql/execution/sql";
import { enums } from "../../../app/graphql/types/enums";
import type { AvailabilityPlan } from "../../data/scheduling";
import { changeRow } from "../changes";
import { pageOf } from "../connections";
import { type Answers, nowIn, type ServerContext } from "../context";
import { rowNamedBy, rowsWhere } from "../rows";
import { firstDecision } from "./decisions";
import { everywhere, writeAt } from "./places";
import { availabilitiesOf, newPlan } from "./planInput";
import {
  decidePlan,
  dropChanged,
  findPlan,
  keepApproved,
  plansFor,
  requireSeenPlan,
  savePlan,
  showPlan,
} from "./plans";

const KIND = "AvailabilityGroup";

/** Deletes the person's old requests for days off work: once a week is approved, it alone says when they can work. */
function dropOldRequests(context: ServerContext, { personId, status }: AvailabilityPlan): void {
  // A week that waits or was denied replaces nothing, so the old requests go on counting until an
  // approval.
  if (status !== "APPROVED") return;
  for (const there of everywhere(context)) {
    // Only the type UNAVAILABLE is looked for, so time off that was asked for stays in place
    // beside the week.
    const old = rowsWhere(
      there,
      "ScheduleAvailability",
      (request) =>
        sql`${request}.personId = ${personId} AND ${request}.type = ${enums.AvailabilityTypeEnum.UNAVAILABLE}`,
    );
    // A place without such requests is skipped, so nothing is written there.
    if (old.length > 0)
      writeAt(context, there, () => {
        // The rows are marked as inactive and not removed, with the time taken from the place they
        // belong to.
        for (const row of old)
          changeRow(there, ScheduleAvailability, row, { active: 0, updateTime: nowIn(there) });
      });
  }
}

/**
 * The week must be saved before this runs, since its status decides whether old requests are
 * dropped. The answer is built last, after both clean-ups.
 */
function payloadOf(context: ServerContext, group: AvailabilityPlan) {
  dropOldRequests(context, group);
  dropChanged(context, KIND, group);
  return { scheduleAvailabilityGroup: showPlan(context, KIND, group) };
}

export const availabilityGroupAnswers: Answers = {
  Query: {
    scheduleAvailabilityGroup(_, { id }, context) {
      const known = findPlan(context, KIND, id);
      return known && showPlan(context, KIND, known.plan);
    },
    allScheduleAvailabilityGroups: (_, args, context) => pageOf(plansFor(context, KIND, args), args),
  },
  ScheduleAvailabilityGroup: {
    person: rowNamedBy("Person", "personId"),
    approver: rowNamedBy("Person", "approverId"),
  },
  Mutation: {
    createScheduleAvailabilityGroup: (input, context) =>
      payloadOf(context, savePlan(context, KIND, newPlan(context, input))),
    /** A changed week needs a new decision, since the approval was for the week as it stood then. */
    updateScheduleAvailabilityGroup(input, context) {
      const { there, plan } = requireSeenPlan(context, KIND, input.id);
      // The decision is made anew from isApproved and the person, and none is carried over from
      // the plan. The present availabilities are handed over along with the new ones.
      const changes = {
        ...firstDecision(there, plan.personId, input.isApproved),
        startTime: input.startTimestamp,
        availabilities: availabilitiesOf(input.scheduleAvailabilities, plan.availabilities),
        // A kept copy that is changed itself stays when the week that it came from is approved.
        changedAs: undefined,
      };
      // Gets the plan as it was read, before savePlan stores the changes. It also comes after
      // firstDecision, so a refused approval leaves nothing behind.
      keepApproved(there, KIND, plan);
      return payloadOf(context, savePlan(there, KIND, plan, changes));
    },
    deleteScheduleAvailabilityGroup(input, context) {
      const { there, plan } = requireSeenPlan(context, KIND, input.id);
      // Sets a status instead of removing the record. A cancelled week isn't approved, so there
      // are no old requests to drop.
      savePlan(there, KIND, plan, { status: "CANCELED" });
      return { deletedId: toGlobalId("ScheduleAvailabilityGroup", plan.id) };
    },
    // Approving is what usually sets off the deletion of old requests: decidePlan returns the week
    // with its new status, and payloadOf acts on it.
    approveScheduleAvailabilityGroup: (input, context) =>
      payloadOf(context, decidePlan(context, KIND, true, input)),
    denyScheduleAvailabilityGroup: (input, context) =>
      payloadOf(context, decidePlan(context, KIND, false, input)),
  },
};
