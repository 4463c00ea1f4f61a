import { createElement } from "react";
import { createRoot } from "react-dom/client";
import { dropStrayTaps } from "./strayTaps.web";
import type { Launch } from "./types";

/** The page has one application, so its name is of no use here. */
export const launch: Launch = (_name, root) => {
  dropStrayTaps();
  const page = document.getElementById("root");
  if (page) createRoot(page).render(createElement(root));
};
