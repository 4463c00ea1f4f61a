/*
 * Collects the areas of the application in one list and derives from it which screens exist and
 * which of them a device gets. The order of the list carries through both filters, so moving an
 * entry moves its place in the menu. An area without isOffered is offered to every device. The
 * selector builds a new array at each call, so its results cannot be compared by identity.
 */
import { auth } from "../auth/area";
import type { Area, ScreenArea } from "../components/Area";
import type { State } from "../core/store/state";
import { developer } from "../developer/area";
import { device } from "../device/area";
import { labels } from "../labels/area";
import { library } from "../library/area";
import { lists } from "../lists/area";
import { logbook } from "../logbook/area";
import { peripherals } from "../peripherals/area";
import { printing } from "../printing/area";
import { reports } from "../reports/area";
import { schedule } from "../schedule/area";
import { sensors } from "../sensors/area";
import { settings } from "../settings/area";
import { sync } from "../sync/area";
import { team } from "../team/area";
import { timeClock } from "../timeClock/area";
import { timeTemperature } from "../timeTemperature/area";
import { tools } from "../tools/area";
import { workOrders } from "../workOrders/area";
import { shell } from "./area";

/** All areas: those with a screen first, in the order of the menu. */
export const areas: readonly (Area | ScreenArea)[] = [
  timeClock,
  lists,
  timeTemperature,
  sensors,
  workOrders,
  labels,
  schedule,
  logbook,
  library,
  team,
  reports,
  tools,
  settings,
  developer,
  auth,
  device,
  peripherals,
  printing,
  shell,
  sync,
];

/**
 * Having a `component` key is what makes an area a screen area; those without one, such as shell,
 * drop out here.
 */
export const screenAreas: readonly ScreenArea[] = areas.filter((area) => "component" in area);

/** The areas that this device offers to whoever is signed in. */
export const selectOfferedAreas = (state: State): readonly ScreenArea[] =>
  screenAreas.filter(({ isOffered }) => isOffered?.(state) ?? true);
