/*
 * Checks that the latest open screen decides how often printers are asked, in whatever order
 * screens close.
 */
import { useState } from "react";
import { expect, it } from "vitest";
import { PrinterStatusStore, type StatusCheckProfile } from "../printing/status/printerStatusStore";
import { drawScreen } from "../testing/screen.web";
import { usePrinterStatusChecks } from "./usePrinterStatusChecks";

it("printers are asked as often as the screen that shows wants it, and as before once it has gone", async () => {
  const Screen = ({ profile }: { readonly profile: StatusCheckProfile }) => {
    usePrinterStatusChecks(profile);
    return null;
  };
  // Does nothing until the first drawing of the frame puts its setter here.
  let show: (...profiles: StatusCheckProfile[]) => void = () => {};
  const Frame = () => {
    const [profiles, setProfiles] = useState<readonly StatusCheckProfile[]>(["high"]);
    show = (...next) => setProfiles(next);
    // Keyed by profile, so a screen that stays keeps its wish while another one goes.
    return profiles.map((profile) => <Screen key={profile} profile={profile} />);
  };
  drawScreen(<Frame />);
  const current = () => PrinterStatusStore.getStatusCheckProfile();
  await expect.poll(current).toBe("high");
  show("medium");
  await expect.poll(current).toBe("medium");
  // One above another, of which the lower one leaves first.
  show("medium", "high");
  // The wishes are now medium and high, and the last one counts.
  await expect.poll(current).toBe("high");
  show("high");
  await expect.poll(current).toBe("high");
  // With no wishes left, the default applies.
  show();
  await expect.poll(current).toBe("low");
});
