import { useEffect } from "react";
import {
  PrinterStatusStore,
  type StatusCheckIntervals,
  StatusCheckProfile,
} from "../printing/status/printerStatusStore";

interface Wish {
  readonly profile: StatusCheckProfile | StatusCheckIntervals;
}

/** What the screens that are there ask for. The one that came last decides, and they leave in any order. */
const wishes: Wish[] = [];

const follow = (): void =>
  PrinterStatusStore.setStatusCheckProfile(wishes.at(-1)?.profile ?? StatusCheckProfile.LOW);

/** While a screen prints or shows printers, they are asked more often how they are. */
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
