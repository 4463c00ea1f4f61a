import { getRequest, type GraphQLTaggedNode, type MutationParameters } from "relay-runtime";
import { getState } from "../../core/store/bridge";
import { newId } from "../../core/uuid";
import { isAnswerLost } from "../../http/isAnswerLost";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { commitWithId, isRefusal, type Write, type Written } from "./mutations";
import { isOnlineOperation } from "./networkOnline";

/** Sends one mutation of a save, to the device or to the server, and gives the payload of the answer. */
export type Commit = <Mutation extends MutationParameters>(
  write: Omit<Write<Mutation>, "personId">,
) => Promise<Written<Mutation>>;

/** A mutation as it was last sent. */
interface Sent {
  readonly id: string;
  readonly contents: string;
  /** The contents of earlier tries that got no answer. The server may have carried one of them out. */
  readonly unanswered: readonly string[];
}

/** The schema's names tell it: such a mutation begins with "create", or asks for a shift. */
const makesSomethingNew = (mutation: GraphQLTaggedNode): boolean => {
  const [field] = getRequest(mutation).operation.selections;
  return field !== undefined && "name" in field && /^create|^(trade|pickup)Shift$/.test(field.name);
};

/** One try to save: the first, or a "Try again". */
class Attempt {
  hasWritten = false;
  /** The server has written something or refused to, so its data may have changed. */
  hasServerAnswered = false;
  /** An earlier try with other contents may have arrived, and the server may have kept those. */
  mayLackCorrection = false;
  /** Who was signed in at the first write. Somebody who signs in meanwhile doesn't become the author of the rest. */
  personId: string | undefined;
  private readonly begun = new Set<string>();

  constructor(private readonly sent: Map<string, Sent>) {}

  readonly commit: Commit = async (write) => {
    const { name } = getRequest(write.mutation).params;
    const isNew = makesSomethingNew(write.mutation);
    // Two new things would have the same id, and the server would only make the first.
    if (isNew && this.begun.has(name)) throw new Error(`One save makes one new thing with ${name}`);
    this.begun.add(name);

    const contents = JSON.stringify([write.variables, write.seen, write.locationId]);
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
      // After a failure the same mutation may be sent again within this save.
      this.begun.delete(name);
      if (isAnswerLost(error)) this.sent.set(name, { id, contents, unanswered: [...unanswered, contents] });
      else this.hasServerAnswered ||= isOnline;
      // The server refused, so it had carried out none of the earlier tries: it would have repeated their answer.
      if (isRefusal(error)) this.sent.set(name, { id, contents, unanswered: [] });
      throw error;
    }
  };
}

/**
 * What somebody wants saved, however many tries it takes: the contents of an opened form, or one tap. The server's
 * answer can get lost after it has done its work, so each mutation has an id by which the server knows a repeated one.
 *
 * A mutation that makes something new keeps its id for all tries, whatever the form holds by then, so that the thing is
 * made once. One that changes something gets a new id when its contents were corrected, or the correction would be
 * lost.
 */
export const createIntention = () => {
  const sent = new Map<string, Sent>();
  return { begin: (): Attempt => new Attempt(sent) };
};
