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
  let show: (profile: StatusCheckProfile | null) => void = () => {};
  const Frame = () => {
    const [profile, setProfile] = useState<StatusCheckProfile | null>("high");
    show = setProfile;
    return profile && <Screen key={profile} profile={profile} />;
  };
  drawScreen(<Frame />);
  const current = () => PrinterStatusStore.getStatusCheckProfile();
  await expect.poll(current).toBe("high");
  show("medium");
  await expect.poll(current).toBe("medium");
  show(null);
  await expect.poll(current).toBe("low");
});
