import type { CreateScheduleAvailabilityInput } from "../schema/inputs";
import { getMutationResolver, type MutationResolvers, requireId, requirePerson } from "./mutation";

/** Written on this device alone: screens send such requests to the server, where they are decided. */
const createScheduleAvailability = getMutationResolver<CreateScheduleAvailabilityInput>(
  async (input, context, connection) => {
    const { companyId, locationId } = context;
    const availabilities = connection.getRepository("ScheduleAvailability");
    const scheduleAvailability = availabilities.create({
      companyId,
      locationId,
      personId: input.personId ? requireId("Person", input.personId) : requirePerson(context),
      type: input.type,
      allDay: input.allDay ? 1 : 0,
      startTime: input.startTimestamp,
      endTime: input.endTimestamp,
      reason: input.reason,
    });
    await availabilities.save();
    return { scheduleAvailability };
  },
);

export const scheduleMutations = { createScheduleAvailability } satisfies MutationResolvers;
