import { createElement } from "react";
import { createRoot } from "react-dom/client";
import { clock } from "../clock";
import { leaveKeysToBrowser } from "./browserKeys.web";
import { reloadForMissedScripts } from "./missedScripts.web";
import { pressWithEachFinger } from "./overlappingTaps.web";
import { dropStrayTaps } from "./strayTaps.web";
import { dropStrayTouches } from "./strayTouches";
import type { Launch } from "./types";

/**
 * Milliseconds after which the application is drawn in any case, also without a first route: a slow start may have
 * something to tell.
 */
const LONGEST_BLANK = 500;

/**
 * The page has one application, so its name is of no use here. Before the first route the application would look like the
 * empty page, and drawing it would only hold up the database, which that route waits for.
 */
export const launch: Launch = (_name, root, firstRoute = Promise.resolve()) => {
  dropStrayTaps();
  pressWithEachFinger();
  leaveKeysToBrowser();
  reloadForMissedScripts();
  const page = document.getElementById("root");
  if (!page) return;
  const patience = new Promise<void>((resolve) => clock.setTimeout(resolve, LONGEST_BLANK));
  const application = createElement(dropStrayTouches(root));
  void Promise.race([firstRoute, patience]).then(() => createRoot(page).render(application));
};
