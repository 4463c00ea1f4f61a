import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { nowInSeconds } from "../../core/time";
import { driveClock } from "../../testing/clock";
import { emptyPlace } from "../../testing/place";
import { ActiveAlerts } from "./ActiveAlerts";

const time = driveClock();
const root = emptyPlace();

test("alerts say how urgent they are, the newest first", async () => {
  const onSeeHistory = vi.fn();
  const after = (minutes: number) => nowInSeconds() - 60 * minutes;
  const system = { isSystemAlert: true };
  const warm = { readingType: "TEMPERATURE", behavior: "ABOVE", reading: 5 };
  root.render(
    <ActiveAlerts
      onSeeHistory={onSeeHistory}
      scenarioEvents={[
        { id: "1", readingType: "DISCONNECT", scenario: system, startTimestamp: after(180) },
        { ...warm, id: "2", alertType: "ALERT", startTimestamp: after(20) },
        { ...warm, id: "3", alertType: "WARNING", startTimestamp: after(40) },
        { id: "4", readingType: "DISCONNECT", scenario: system, isInternalSystemAlert: true },
      ]}
    />,
  );
  await page.getByRole("button", { name: "See history" }).click();
  expect(onSeeHistory).toHaveBeenCalledOnce();
  await time.advance(60_000);
  const texts = [...document.querySelectorAll("[dir=auto]")].map(({ textContent }) => textContent);
  expect(texts.filter((text) => /^[\w ]/.test(text)).join("|")).toBe(
    [
      "Active Alerts",
      "Critical|Temperature above 41°F|21m",
      "Warning|Temperature above 41°F|41m",
      "System Alert|Sensor Disconnect|3h",
      "System Downtime|Sensor Disconnect",
      "See history",
    ].join("|"),
  );
});

test("a gateway without alerts has no history here", async () => {
  root.render(<ActiveAlerts isGateway scenarioEvents={[]} />);
  await expect.element(page.getByText("No active Alerts")).toBeVisible();
  await expect.element(page.getByRole("button")).not.toBeInTheDocument();
});
