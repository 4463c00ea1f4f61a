import { inspect } from "node:util";
import type { Chance } from "../app/platform/random/chance";
import type { Answer } from "./session";
import type { Tablet } from "./world";

/** Words of errors that say that the request itself was wrong. No person should ever see one. */
const TECHNICAL = /operation|variable|cannot|undefined|server error/i;
/** The server's answer to a device that asks without a person, as it does until the person's token has arrived. */
const WITHOUT_PERSON = "UNAUTHORIZED";

interface Wanted {
  readonly personId: string;
  readonly mutation: string;
  readonly input: object;
  /** Stays the same when the request is sent again, so that the server carries it out only once. */
  readonly id: string;
  /** Counts how often the server has carried the request out, for requests that could happen twice. */
  readonly count?: () => number;
}

/** A form that only the server can save. It stays open until the server has answered. */
interface Request extends Wanted {
  readonly tablet: Tablet;
  /** The process with the open form. When it ends, the form is gone, and nobody knows what the server has done. */
  readonly device: Tablet["device"];
  state: "sent" | "unanswered" | Answer;
}

/** Sends requests to the server until it has either carried them out or said why not. */
export class Requests {
  private readonly all: Request[] = [];

  send(tablet: Tablet, wanted: Wanted): void {
    const request: Request = { ...wanted, tablet, device: tablet.device, state: "unanswered" };
    this.all.push(request);
    ask(request);
  }

  act(_chance: Chance, tablet: Tablet): string {
    return this.tryAgain(tablet) ? "asks the server again" : "has nothing to ask";
  }

  /** Sends an unanswered request of a tablet again, after signing its person in again. False if there is none. */
  tryAgain(tablet: Tablet): boolean {
    const request = this.all.find(
      (one) => one.state === "unanswered" && one.tablet === tablet && isOpen(one),
    );
    if (request) ask(request);
    return request !== undefined;
  }

  get isBusy(): boolean {
    return this.all.some((request) => request.state === "sent" && isOpen(request));
  }

  findFaults(): readonly string[] {
    return this.all.flatMap((request) => {
      const { state, id, mutation, tablet, count } = request;
      const times = count?.();
      const isUnknown = typeof state === "string";
      const right = isUnknown ? [0, 1] : [state.refusal === undefined ? 1 : 0];
      const isExplained = isUnknown ? !isOpen(request) : !TECHNICAL.test(state.refusal ?? "");
      if (isExplained && (times === undefined || right.includes(times))) return [];
      return [`${tablet.name}'s ${mutation} ${id} stands ${times} times, answered was ${inspect(state)}`];
    });
  }
}

const isOpen = ({ tablet, device }: Request): boolean => tablet.device === device;

const ask = (request: Request): void => {
  const { device, personId, mutation, input, id } = request;
  device.session.signIn(personId);
  request.state = "sent";
  device.session.ask(`${mutation} { clientMutationId }`, input, id).then(
    (answer) => (request.state = answer.refusal === WITHOUT_PERSON ? "unanswered" : answer),
    () => (request.state = "unanswered"),
  );
};
