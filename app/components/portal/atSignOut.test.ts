import { beforeEach, expect, test } from "vitest";
import { setContextInfo } from "../../core/context";
import { atSignOut, type Opened } from "./atSignOut";

const open = (openerId?: string, given: Partial<Opened> = {}): Opened => ({
  owner: openerId === undefined ? undefined : { personId: openerId, name: openerId },
  openerId,
  hasBegun: () => false,
  isWaiting: false,
  ...given,
});
const begun = { hasBegun: () => true };
const everybodys = { owner: undefined };

beforeEach(() => setContextInfo({ personId: "ben" }));

test.each([
  ["Ana's closes, and Ben's stays", [open("ana"), open("ben")], ["closes", "stays"]],
  ["what was open before anybody had signed in stays", [open()], ["stays"]],
  ["below an entry it waits", [open("ana"), open("ana", begun), open("ana")], ["waits", "waits", "closes"]],
  ["below somebody else's entry it closes", [open("ana"), open("ben", begun)], ["closes", "stays"]],
  ["below news it closes", [open("ana"), open("ana", everybodys)], ["closes", "stays"]],
  [
    "below an entry that is everybody's it stays",
    [open("ana"), open("ana", { ...everybodys, ...begun })],
    ["stays", "stays"],
  ],
  ["what was saved meanwhile goes on waiting", [open("ana", { isWaiting: true })], ["waits"]],
  ["what waits with its page does so until that is back", [open("ben", { isAway: true })], ["waits"]],
])("while Ben is signed in: %s", (_rule, popups, outcomes) => {
  expect(popups.map((popup) => atSignOut(popup, popups))).toEqual(outcomes);
});
