/*
 * Checks that managers can't decide on their own requests, for all three kinds of availability.
 * Maria asks and tries each way to approve or deny it herself, and Daniel, another manager, then
 * decides. The steps build on each other: the request made in the middle is the one that is
 * changed and decided on afterwards.
 */
import { expect, test } from "vitest";
import { DAYS_OF_THE_WEEK } from "../../../app/core/time/calendar";
import type { Seen } from "../../../app/graphql/client/seen";
import { startSchedule } from "./testSchedule";

const { at, now, signIn } = await startSchedule();
const maria = await signIn("Maria Alvarez");
const daniel = await signIn("Daniel Okafor");

/**
 * Each day from 9:00 for 480 minutes, which is until 17:00.
 */
const repetition = {
  daysOfWeek: DAYS_OF_THE_WEEK,
  repetitionTimes: [{ startTime: "9:00", timeToEnd: 480, timeToEndScale: "MINUTES" }],
};
const week = { startTimestamp: at(0, 0), scheduleAvailabilities: [{ type: "AVAILABLE", repetition }] };

// Each row gives a type, an input that is valid for it and its two mutations, the approving one
// first. The order matters, as the test takes the pair apart by position.
test.each([
  [
    "ScheduleAvailability",
    { type: "TIMEOFF", startTimestamp: at(0, 0), endTimestamp: at(1, 0) },
    ["approveAvailabilityRequest", "denyScheduleAvailabilityRequest"],
  ],
  ["ScheduleAvailabilityGroup", week, ["approveScheduleAvailabilityGroup", "denyScheduleAvailabilityGroup"]],
  [
    "ScheduleAvailabilityException",
    { ...week, endTimestamp: at(30, 0), intervalAmount: 2, intervalType: "WEEK" },
    ["approveScheduleAvailabilityException", "denyScheduleAvailabilityException"],
  ],
] as const)(
  "a manager leaves the decision on their own %s to another one",
  async (type, request, [approve, deny]) => {
    // The payload's field is the type with a small first letter: "ScheduleAvailability" becomes
    // "scheduleAvailability".
    const field = `s${type.slice(1)}`;
    const send = async (who: typeof maria, mutation: string, input: object, seen?: Seen) =>
      (await who.mutate(`${mutation} { ${field} { id status } }`, input, seen))[field] as { id: string };
    const refused = "Another manager decides on your own request.";
    const approved = { ...request, isApproved: true };
    // Sending the approval along at creation is refused as well, so the request used below is
    // created without it.
    await expect(send(maria, `create${type}`, approved)).rejects.toThrow(refused);
    const { id } = await send(maria, `create${type}`, request);
    await expect(send(maria, `update${type}`, { ...approved, id })).rejects.toThrow(refused);
    // Denying is refused just like approving: the rule is about who decides, not about the
    // outcome.
    for (const word of [approve, deny]) await expect(send(maria, word, { id })).rejects.toThrow(refused);

    expect(await send(daniel, deny, { id })).toMatchObject({ status: "DENIED" });
    // Tells the server which decision the sender has seen. The clock gives the same `now`
    // throughout, so this is the time of Daniel's denial.
    const known = { approvedTimestamp: now };
    // Even with the denial known, Maria can't turn it round, while Daniel can change his own
    // decision.
    await expect(send(maria, approve, { id }, known)).rejects.toThrow(refused);
    expect(await send(daniel, approve, { id }, known)).toMatchObject({ status: "APPROVED" });
  },
);
