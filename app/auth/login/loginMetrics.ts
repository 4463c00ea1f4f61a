import { FlowMetrics, logGeneral } from "../../core/logging";

const TAG = "user_login";

/** Events at the PIN pad, with the field in which the log has their number. */
const COUNTS = {
  invalid_pin: "invalidPinCount",
  delete_tapped: "keypadDeleteCount",
  cancelled: "wasCancelled",
} as const;

/** The numbers of the running entry. Null when there is none. */
let counts: Record<string, number> | null = null;

const end = (): void => {
  FlowMetrics.end(TAG);
  counts = null;
};

/** Measures how long people need to enter their PIN, from the first key on, and counts mistakes. */
export const PinMetrics = {
  begin(): void {
    if (counts) return;
    counts = Object.fromEntries(Object.values(COUNTS).map((name) => [name, 0]));
    FlowMetrics.begin(TAG, () => true, logGeneral, { data: counts });
  },

  mark(name: keyof typeof COUNTS): void {
    if (!counts) return;
    counts[COUNTS[name]] = (counts[COUNTS[name]] ?? 0) + 1;
    FlowMetrics.mark(TAG, name);
  },

  end,

  /** Does nothing after the right PIN, which has ended the entry. */
  cancel(): void {
    if (!counts) return;
    PinMetrics.mark("cancelled");
    end();
  },
};
