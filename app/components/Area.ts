import type { CommandHandler } from "../core/application/AppCommandRouter";
import type { ReducerMap } from "../core/store/dynamicStore";
import type { Tasks } from "../core/store/moduleTasks";
import type { State } from "../core/store/state";
import type { LazyScreen, RouteEntry } from "../router";
import type { IconName } from "./icon/Icon";

/**
 * What the frame needs of an area: its `area.ts`. All of them are part of the first script. So they import nothing heavy,
 * and what can come later stands in functions that load it.
 */
export interface Area {
  /** The name of its folder. Commands for the area carry it. */
  readonly name: string;
  /** What is in the store from the start. A slice that only the area's own screens use comes with them. */
  readonly slices?: ReducerMap;
  /**
   * Background tasks that run while the device is at a location. They begin after the first screen, when the location's
   * data is there, and get all actions dispatched since the application was shown. Steps that depend on each other
   * belong in one task, since a task that fails is started anew without the others.
   */
  readonly tasks?: () => Promise<Tasks>;
  /**
   * Background tasks that a device without a location needs as well. They run from the launch to the end, also when no
   * screen is drawn.
   */
  readonly deviceTasks?: () => Promise<Tasks>;
  /** Carries out what comes from outside the screens: links, notifications, requests of the server. */
  readonly commands?: () => Promise<CommandHandler>;
}

/** An area that has a screen, and with it a row in the menu. */
export interface ScreenArea extends Area, RouteEntry {
  readonly component: LazyScreen<{ readonly route: RouteEntry }>;
  /**
   * Reads the screen's data when the application starts with this area, so that the screen isn't drawn without its rows
   * first.
   */
  readonly readFirst?: () => Promise<unknown>;
  /** A function, since the language can change. */
  readonly title: () => string;
  readonly icon: IconName;
  /** Whether this device and its person have the area. All have it if not given. */
  readonly isOffered?: (state: State) => boolean;
  /** Drawn on the area's row in the menu, such as a number of new notes. */
  readonly badge?: LazyScreen<BadgeProps>;
  /** Where a long press on the row leads. */
  readonly secretPath?: string;
  /** False leaves the area out of the menu. Its path still opens it. */
  readonly showInMenu?: boolean;
}

export interface BadgeProps {
  /** The phone's menu is a list, the tablet's a column of icons. */
  readonly isSmallDevice: boolean;
}
