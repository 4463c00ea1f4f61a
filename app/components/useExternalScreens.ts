import { useEffect, useState } from "react";
import { externalScreens } from "../platform/externalScreens";

/** The names of the screens that somebody has attached to the device. */
export const useExternalScreens = (): readonly string[] => {
  const [screens, setScreens] = useState<readonly string[]>([]);
  useEffect(() => externalScreens.subscribe(setScreens), []);
  return screens;
};
