/*
 * Lists the developer tools as plain data: where each one lives, what it is called and which
 * screen it draws. Every screen is wrapped in a function that imports it, so reading this list
 * loads none of them. Items can hold tools of their own, one level deep, as the printers do. A new
 * tool needs an entry here with a path that is distinct among its neighbours.
 */
import { type LazyScreen, lazyScreen } from "../router";

/**
 * For example, "log" could not be added beside "logging", since the longer path begins with the
 * shorter one.
 */
interface Tool {
  /** Follows the path of the area, or of the item above. No path may begin like another one, or the menu marks both. */
  readonly path: string;
  readonly text: string;
  /** Drawn for this path and those below it. */
  readonly component: LazyScreen<object>;
}

/**
 * An entry of the top level. It differs from a tool in that it may lack a screen, may depend on a
 * flag and may have tools below it.
 */
export interface MenuItem extends Omit<Tool, "component"> {
  /**
   * Missing where the entry itself has nothing to draw beside the menu: "printers" leaves that to
   * its children, and the sandbox takes the whole screen. Code that reads the list has to handle
   * this case.
   */
  readonly component?: LazyScreen<object>;
  /** Hides the item while the flag DEVELOPER is off. Its path can still be opened. */
  readonly requireDev?: boolean;
  /**
   * Their paths are relative to this item, so "cloud" below "printers" stands for
   * "printers/cloud". A child must have a screen, and can't carry a flag or children of its own.
   */
  readonly children?: readonly Tool[];
}

/**
 * The sandbox's path, exported so that other code can refer to the entry without repeating its
 * text.
 */
export const COMPONENTS = "components";

/** All tools. The area opens with the first one. */
export const menuItems: readonly MenuItem[] = [
  {
    path: "actions",
    text: "Actions",
    component: lazyScreen(() => import("./screens/actions/DeveloperActions")),
  },
  {
    path: "system",
    text: "System Info",
    component: lazyScreen(() => import("./screens/application/SystemInfo")),
  },
  {
    path: "sync",
    text: "Sync",
    component: lazyScreen(() => import("./screens/application/SyncTools")),
  },
  {
    path: "toggles",
    text: "Feature Toggles",
    component: lazyScreen(() => import("./screens/storage/FeatureTogglesTools")),
  },
  {
    path: "logging",
    text: "Logging",
    component: lazyScreen(() => import("./screens/application/LoggingTools")),
  },
  {
    path: "console",
    text: "Remote Console",
    component: lazyScreen(() => import("./screens/application/RemoteConsoleSettings")),
  },
  {
    path: "crashes",
    text: "Crash Logs",
    component: lazyScreen(() => import("./screens/application/CrashLogs")),
  },
  {
    path: "notifications",
    text: "Notifications",
    component: lazyScreen(() => import("./screens/application/Notifications")),
  },
  {
    path: "articles",
    text: "Support Articles",
    component: lazyScreen(() => import("./screens/application/SupportArticles")),
  },
  {
    path: "commands",
    text: "App Commands",
    component: lazyScreen(() => import("./screens/application/AppCommandTools")),
  },
  {
    path: "storage",
    text: "Key-Value Storage",
    component: lazyScreen(() => import("./screens/storage/AsyncStorageTools")),
  },
  {
    path: "secrets",
    text: "Secure Storage",
    component: lazyScreen(() => import("./screens/storage/SecureStorageTools")),
  },
  {
    path: "diagnostics",
    text: "Diagnostics",
    component: lazyScreen(() => import("./screens/database/Diagnostics")),
  },
  {
    path: "benchmarks",
    text: "Benchmarks",
    component: lazyScreen(() => import("./screens/database/Benchmarks")),
  },
  {
    path: "pruning",
    text: "Pruning",
    component: lazyScreen(() => import("./screens/database/Pruning")),
  },
  {
    path: "devices",
    text: "Device Manager",
    component: lazyScreen(() => import("./screens/devices/DeviceManagerContainer")),
  },
  {
    path: "printers",
    text: "Printers",
    children: [
      {
        path: "local",
        text: "Local Printers",
        component: lazyScreen(() => import("./screens/printers/PrintersContainer")),
      },
      {
        path: "cloud",
        text: "Cloud Printers",
        component: lazyScreen(() => import("./screens/cloudPrinters/CloudPrinting")),
      },
      {
        path: "requests",
        text: "Recent Cloud Prints",
        component: lazyScreen(() => import("./screens/cloudPrints/CloudPrinting")),
      },
    ],
  },
  {
    path: "usb",
    text: "USB Test Labels",
    component: lazyScreen(() => import("./screens/devices/Usb")),
  },
  // The sandbox fills the screen, and so is not drawn beside this menu.
  { path: COMPONENTS, text: "Components" },
  {
    path: "graphql",
    text: "GraphQL Server",
    requireDev: true,
    component: lazyScreen(() => import("./screens/application/GraphQLDevServer")),
  },
];
