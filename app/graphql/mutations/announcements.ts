import { GraphQLError } from "graphql";
import { logGeneral } from "../../core/logging";
import { nowInSeconds } from "../../core/time";
import type { CreateAnnouncementConfirmationInput } from "../schema/inputs";
import { getMutationResolver, type MutationResolvers, requireId } from "./mutation";

/** Each person has one row for an announcement, which later answers change. */
const createAnnouncementConfirmation = getMutationResolver<CreateAnnouncementConfirmationInput>(
  async (input, { locationId }, connection) => {
    try {
      if (!input.personId)
        throw new GraphQLError("Person ID was null; could not record announcement confirmation");
      const personId = requireId("Person", input.personId);
      const announcementId = requireId("Announcement", input.announcementId);
      const confirmations = connection.getRepository("AnnouncementConfirmation");
      const { completionTime, failedAttempts } = await confirmations.updateOrCreate(
        { personId, announcementId },
        {
          // Left out, it stays: whoever has passed isn't asked again for a wrong answer on a second device. Null takes it back.
          completionTime: input.completionTimestamp,
          failedAttempts: input.failedAttempts ?? undefined,
          updateTime: nowInSeconds(),
        },
        { locationId },
      );
      await confirmations.save();
      return {
        announcementConfirmation: {
          id: `${personId}_${announcementId}`,
          completionTimestamp: completionTime,
          failedAttempts,
          person: { id: personId },
          announcement: { id: announcementId },
        },
      };
    } catch (error) {
      logGeneral.error("createAnnouncementConfirmation", error);
      throw error;
    }
  },
);

export const announcementMutations = { createAnnouncementConfirmation } satisfies MutationResolvers;
