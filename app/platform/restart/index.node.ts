import { createListeners } from "../listeners";
import type { Restart } from "./types";

export type * from "./types";

const requests = createListeners<"restart" | "exit">();

export const restart: Restart = {
  restart: () => requests.tell("restart"),
  exit: () => requests.tell("exit"),
  guard: () => () => {},
};

/** A process cannot start itself anew; the test that runs the application does it. */
export const testRestart = { subscribe: requests.add };
