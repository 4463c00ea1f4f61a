import { FlowMetrics, logGeneral } from "../../core/logging";

const TAG = "user_login";

/** What happens at a PIN pad, and under which name the end tells how often it did. */
const COUNTS = {
  invalid_pin: "invalidPinCount",
  delete_tapped: "keypadDeleteCount",
  cancelled: "wasCancelled",
} as const;

/** Of the entry that has begun. */
let counts: Record<string, number> | null = null;

const end = (): void => {
  FlowMetrics.end(TAG);
  counts = null;
};

/** Times how long people need for their PIN, from the first key on, and how they get there. */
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

  /** After the right PIN there is nothing left to cancel. */
  cancel(): void {
    if (!counts) return;
    PinMetrics.mark("cancelled");
    end();
  },
};
