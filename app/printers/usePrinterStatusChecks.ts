import { useEffect } from "react";
import {
  PrinterStatusStore,
  type StatusCheckIntervals,
  StatusCheckProfile,
} from "../printing/status/printerStatusStore";

interface Wish {
  readonly profile: StatusCheckProfile | StatusCheckIntervals;
}

/** The profiles that the open screens ask for. The latest one counts. Screens can close in any order. */
const wishes: Wish[] = [];

const follow = (): void =>
  PrinterStatusStore.setStatusCheckProfile(wishes.at(-1)?.profile ?? StatusCheckProfile.LOW);

/** Has printers asked for their status more often, while a screen prints or shows them. */
export const usePrinterStatusChecks = (profile: Wish["profile"] = StatusCheckProfile.LOW): void =>
  useEffect(() => {
    const wish = { profile };
    wishes.push(wish);
    follow();
    return () => {
      wishes.splice(wishes.indexOf(wish), 1);
      follow();
    };
  }, [profile]);
