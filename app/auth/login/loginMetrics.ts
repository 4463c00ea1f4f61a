import { TABS } from "./peopleTabs";

// How people get through a PIN entry with a list of names: what the flow "user_login" records, and what sums it up.

export const TAG = "user_login";
export const PREDICATE = (): boolean => true;

export const MARKS = {
  INVALID_PIN: "invalid_pin",
  TAB_SELECTED: "tab_selected",
  NAME_SELECTED: "name_selected",
  /** Sent with this spelling. */
  ALPHABET_SCROLL: "alphabet_sroll",
  KEYPAD_CLEAR: "clear_tapped",
  KEYPAD_DELETE: "delete_tapped",
  CANCELLED: "cancelled",
} as const;

export interface FlowMark {
  readonly mark: string;
  /** With a chosen tab: which. */
  readonly data?: { readonly mark?: string };
}

/** Hands out its value, takes the next mark, and so on to the end of the flow. */
export type Counter = Generator<number, never, FlowMark>;

type Counts = (event: FlowMark, tab: string | undefined) => boolean;

function* count(isCounted: Counts, startTab?: string): Counter {
  let total = 0;
  let tab = startTab;
  for (;;) {
    const event = yield total;
    if (isCounted(event, tab)) total += 1;
    if (event.mark === MARKS.TAB_SELECTED) tab = event.data?.mark;
  }
}

const countMark = (mark: string) => () => count((event) => event.mark === mark);

export const invalidPinCount = countMark(MARKS.INVALID_PIN);
export const alphabetScrollCount = countMark(MARKS.ALPHABET_SCROLL);
export const keypadClearCount = countMark(MARKS.KEYPAD_CLEAR);
export const keypadDeleteCount = countMark(MARKS.KEYPAD_DELETE);
export const wasCancelled = countMark(MARKS.CANCELLED);

/** Choosing the tab that is shown already changes nothing. */
export const changeTabCount = (startTab: string): Counter =>
  count((event, tab) => event.mark === MARKS.TAB_SELECTED && event.data?.mark !== tab, startTab);

const countNamesIn =
  (wanted: string) =>
  (startTab: string): Counter =>
    count((event, tab) => event.mark === MARKS.NAME_SELECTED && tab === wanted, startTab);

export const selectedNameInAllTabCount = countNamesIn(TABS.ALL);
export const selectedNameInLastInTabCount = countNamesIn(TABS.LAST_IN);
export const selectedNameInClockedInTabCount = countNamesIn(TABS.CLOCKED_IN);
