/*
 * Stores the beginning of a day under one device zone and reads it back under another, for each
 * pair of the places listed.
 */
import { afterEach, expect, test, vi } from "vitest";
import { fromChosenDay, onLocalDay } from ".";

afterEach(() => vi.unstubAllEnvs());

const PLACES = [
  "Pacific/Honolulu",
  "America/Los_Angeles",
  "America/New_York",
  "Atlantic/Reykjavik",
  "Africa/Cairo",
  "Asia/Kolkata",
  "Asia/Tokyo",
  "Pacific/Auckland",
];

// In some of these places the clocks change on that day, in Cairo at midnight.
test.each(["2026-12-31", "2026-03-08", "2026-11-01", "2026-04-05", "2026-04-24", "2026-09-27"])(
  "%s is the same day everywhere, wherever somebody has chosen it",
  (day) => {
    for (const there of PLACES) {
      vi.stubEnv("TZ", there);
      const stored = onLocalDay(day).unix();
      for (const here of PLACES) {
        vi.stubEnv("TZ", here);
        // New York's December 31 is stored as 05:00Z, which is 19:00 on the 30th in Honolulu.
        // Thirteen hours more give 18:00Z on the 31st, the right day.
        expect(fromChosenDay(stored).format(), `from ${there} to ${here}`).toBe(onLocalDay(day).format());
      }
    }
  },
);

test("where no other place begins its days at that time, they are right at home", () => {
  for (const zone of ["Pacific/Pago_Pago", "Pacific/Kiritimati"]) {
    vi.stubEnv("TZ", zone);
    // Thirteen hours would miss here: Pago Pago's midnight is 11:00Z and would land on January 1.
    // A time that begins a day on the device is therefore kept as it is.
    expect(fromChosenDay(onLocalDay("2026-12-31").unix()).format("YYYY-MM-DD")).toBe("2026-12-31");
  }
});
