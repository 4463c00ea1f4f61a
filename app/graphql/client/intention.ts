import { getRequest, type GraphQLTaggedNode, type MutationParameters } from "relay-runtime";
import { getState } from "../../core/store/bridge";
import { newId } from "../../core/uuid";
import { isAnswerLost } from "../../http/isAnswerLost";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { commitWithId, isRefusal, type Write, type Written } from "./mutations";
import { isOnlineOperation } from "./networkOnline";

/** Writes one thing of what somebody saves, on the device or at the server, and gives the payload of the answer. */
export type Commit = <Mutation extends MutationParameters>(
  write: Omit<Write<Mutation>, "personId">,
) => Promise<Written<Mutation>>;

/** A write as it was last sent. */
interface Sent {
  readonly id: string;
  readonly contents: string;
  /** Contents of tries that were never answered. The server may have carried one of them out. */
  readonly unanswered: readonly string[];
}

/** By the names of the schema. */
const makesSomethingNew = (mutation: GraphQLTaggedNode): boolean => {
  const [field] = getRequest(mutation).operation.selections;
  return field !== undefined && "name" in field && field.name.startsWith("create");
};

/** One try to write what somebody wants written. */
class Attempt {
  hasWritten = false;
  /** It has done what it was asked, or has refused: then something has changed there. */
  hasServerAnswered = false;
  /** The server may have what was sent before the last correction. */
  mayLackCorrection = false;
  /** Who was signed in when it began to write. Nobody who signs in meanwhile becomes the author of the rest. */
  personId: string | undefined;
  private readonly begun = new Set<string>();

  constructor(private readonly sent: Map<string, Sent>) {}

  readonly commit: Commit = async (write) => {
    const { name } = getRequest(write.mutation).params;
    const isNew = makesSomethingNew(write.mutation);
    // They would have one id, and the server would carry out the first alone.
    if (isNew && this.begun.has(name)) throw new Error(`One save makes one new thing with ${name}`);
    this.begun.add(name);

    const contents = JSON.stringify([write.variables, write.locationId]);
    const last = this.sent.get(name);
    const { id, unanswered } =
      last && (isNew || last.contents === contents) ? last : { id: newId(), unanswered: [] };
    this.sent.set(name, { id, contents, unanswered });

    this.personId ??= await getState(selectAuthedPersonId);
    const isOnline = write.online === true || isOnlineOperation(name);
    try {
      const written = await commitWithId({ ...write, personId: this.personId }, id);
      this.hasWritten = true;
      this.hasServerAnswered ||= isOnline;
      this.mayLackCorrection ||= unanswered.some((former) => former !== contents);
      return written;
    } catch (error) {
      // Another try within the same save is about the same thing.
      this.begun.delete(name);
      if (isAnswerLost(error)) this.sent.set(name, { id, contents, unanswered: [...unanswered, contents] });
      else this.hasServerAnswered ||= isOnline;
      // What it had carried out before, it would have answered with that.
      if (isRefusal(error)) this.sent.set(name, { id, contents, unanswered: [] });
      throw error;
    }
  };
}

/**
 * What somebody wants written, however many tries it takes: what an opened form holds, or one tap. An answer can get lost
 * after the server has done its work, or be long in coming. It knows by the id of a write that it has carried it out.
 *
 * So what makes something new has one id for all tries, whatever the form holds by then. What changes something can be
 * written twice, and a correction of it has to be: that has another id.
 */
export const createIntention = () => {
  const sent = new Map<string, Sent>();
  return { begin: (): Attempt => new Attempt(sent) };
};
