import { inspect } from "node:util";
import type { Chance } from "../app/platform/random/chance";
import type { Answer } from "./session";
import type { Tablet } from "./world";

/** What says that the request itself was wrong, and nothing to people. */
const TECHNICAL = /operation|variable|cannot|undefined|server error/i;
/** What the server says to a device by itself, before the token of its person has come. */
const WITHOUT_PERSON = "UNAUTHORIZED";

interface Wanted {
  readonly personId: string;
  readonly mutation: string;
  readonly input: object;
  /** The same for every try. */
  readonly id: string;
  /** How often the server has what is asked for, where that could be more than once. */
  readonly count?: () => number;
}

/** A form whose save only the server can carry out. It stays open until that has answered. */
interface Request extends Wanted {
  readonly tablet: Tablet;
  /** When the process ends, the form is gone. Nobody knows then what the server has done. */
  readonly device: Tablet["device"];
  state: "sent" | "unanswered" | Answer;
}

/** What people have asked the server for, until it has either done it or said why not. */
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

  /** Whoever was signed out meanwhile signs in again, and presses Save once more. False where all was answered. */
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
