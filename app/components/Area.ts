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
   * What runs beside the screens while the device is at a location, whose data is there by then. It begins after the first
   * screen, and hears all that was dispatched since the application was shown. What depends on each other is one task: one
   * that fails begins anew by itself, and the others go on.
   */
  readonly tasks?: () => Promise<Tasks>;
  /** Tasks that a device without a location, or without a screen, needs as well. They run from the launch to the end. */
  readonly deviceTasks?: () => Promise<Tasks>;
  /** Carries out what comes from outside the screens: links, notifications, requests of the server. */
  readonly commands?: () => Promise<CommandHandler>;
}

/** An area that has a screen, and with it a row in the menu. */
export interface ScreenArea extends Area, RouteEntry {
  readonly component: LazyScreen<{ readonly route: RouteEntry }>;
  /** Reads what its screen shows, before a start opens it. So it is drawn once, and not first without its rows. */
  readonly readFirst?: () => Promise<unknown>;
  /** Asked each time, since the language changes. */
  readonly title: () => string;
  readonly icon: IconName;
  /** Whether this device and its person have the area. All have it if not given. */
  readonly isOffered?: (state: State) => boolean;
  /** Stands on the row in the menu. */
  readonly badge?: LazyScreen<BadgeProps>;
  /** Where a long press on the row leads. */
  readonly secretPath?: string;
  /** Without a row it is reached by its path. */
  readonly showInMenu?: boolean;
}

export interface BadgeProps {
  /** The phone's menu is a list, the tablet's a column of icons. */
  readonly isSmallDevice: boolean;
}
