import { test } from "vitest";
import { coolTo70, goHome, tradeShifts } from "./day/afternoon";
import { closeKitchen, lookBack, planTomorrow, readOnPhone, workWithoutNetwork } from "./day/evening";
import { askForTrade, openKitchen, readAnnouncements, readCoolers } from "./day/morning";
import { findAnswer, findPlannedList, openForPriya, resolveFlag } from "./day/nextMorning";
import {
  closeFridge,
  findFridgeCold,
  leaveFridgeOpen,
  measureBuffet,
  printLabels,
  startCooling,
  takeBreak,
  welcomeNora,
} from "./day/noon";
import { waitUntil } from "./day/restaurant";

let isGoingWell = true;

/** Each part of the day rests on those before it. */
const part = (name: string, ...steps: readonly (() => Promise<void>)[]) =>
  test(name, async ({ skip }) => {
    skip(!isGoingWell, "An earlier part of the day has failed");
    isGoingWell = false;
    for (const step of steps) await step();
    isGoingWell = true;
  });

part(
  "before seven, Priya opens and asks Tom to trade tomorrow's shifts, and Marcus reads the news before he clocks in",
  openKitchen,
  askForTrade,
  readAnnouncements,
  readCoolers,
);

part(
  "at ten, Nora takes the place of somebody who has left, measures the buffet and prints the day's labels",
  () => waitUntil(10),
  welcomeNora,
  measureBuffet,
  printLabels,
);

part(
  "at noon, Daniel finds the bar's fridge open, which was too warm for an hour, and puts the soup to cool",
  leaveFridgeOpen,
  takeBreak,
  () => waitUntil(12),
  closeFridge,
  startCooling,
  () => waitUntil(13, 55),
  findFridgeCold,
  coolTo70,
);

part(
  "at three, Tom comes and agrees to the trade, Maria approves it, and Priya goes home",
  () => waitUntil(14, 55),
  tradeShifts,
  goHome,
);

part(
  "in the evening the network fails, and nothing that Tom enters is lost",
  () => waitUntil(17, 50),
  workWithoutNetwork,
  readOnPhone,
);

part(
  "before they leave, Maria looks back on the day and plans the next, and Tom closes",
  lookBack,
  planTomorrow,
  () => waitUntil(23, 30),
  closeKitchen,
);

part(
  "the next morning, Tom opens in Priya's place and finds what was planned, and an answer to his note",
  () => waitUntil(24 + 6, 50),
  openForPriya,
  resolveFlag,
  findAnswer,
  findPlannedList,
);
