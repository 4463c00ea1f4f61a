import type { ReactElement } from "react";
import type { IconName } from "../../components";
import { t } from "../../core/translator";
import { listsRoute } from "../../lists";
import type { RouteEntry } from "../../router";

/** One area of the application: its route and its row in the menu. */
export interface AreaEntry extends RouteEntry {
  readonly title: string;
  readonly icon: IconName;
  /** Where a long press on the row leads. */
  readonly secretPath?: string;
  readonly showInMenu?: boolean;
  readonly badgeComponent?: ReactElement;
}

/** What decides which areas this device and its person have. */
interface RouteTableInput {
  readonly showListsTab: boolean;
}

// Where the application opens.
listsRoute.component.preload();

/** The areas that exist, in the order of the menu. The first is where the application opens. */
export const getRoutes = ({ showListsTab }: RouteTableInput): readonly AreaEntry[] =>
  [showListsTab && { ...listsRoute, title: t("Lists"), icon: "clipboard-check-outline" as const }].filter(
    (area) => area !== false,
  );
