import { toGlobalId } from "../../app/core/globalId";
import { randomId } from "../connection/secrets";
import { readRecord, readRecords, writeRecord } from "../data/records";
import { type Answers, nowIn } from "./context";
import { requirePerson } from "./rights";

/** Seconds before somebody is asked for an opinion again. */
const PAUSE = 30 * 24 * 3600;

interface Question {
  readonly id: string;
  readonly module: string | null;
}

interface Answered {
  readonly id: string;
  readonly personId: string;
  readonly module: string | null;
  readonly status: string;
  readonly timestamp: number;
}

export const reviewAnswers: Answers = {
  Query: {
    /** First asks whether people like the application, and next time those who do to rate it in the store. */
    reviewPromptStatus(_source, { module = null }, context) {
      const personId = requirePerson(context);
      const database = context.database();
      writeRecord<Question>(database, "ReviewQuestion", { id: personId, module });
      const last = readRecords<Answered>(database, "ReviewHistory").findLast(
        (answered) => answered.personId === personId && answered.module === module,
      );
      const isDue = !last || last.timestamp < nowIn(context) - PAUSE;
      const likesIt = last?.status === "LIKE_APP";
      return { canShowReview: isDue && likesIt, canShowModal: isDue && !likesIt };
    },
  },
  Mutation: {
    /** The answer names no module, so it belongs to the one that was asked about last. */
    createReviewHistory({ status, timestamp }, context) {
      const personId = requirePerson(context);
      const database = context.database();
      const module = readRecord<Question>(database, "ReviewQuestion", personId)?.module ?? null;
      const id = randomId();
      writeRecord<Answered>(database, "ReviewHistory", { id, personId, module, status, timestamp });
      return { reviewHistory: { id: toGlobalId("ReviewHistory", id) } };
    },
  },
};
