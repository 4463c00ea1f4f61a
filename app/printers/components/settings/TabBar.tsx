/*
 * Fills the shared tab bar with the printer tabs and turns a selection into a new path. The order
 * comes from TABS.
 */
import type { IconName } from "../../../components";
import { TabBar as Tabs } from "../../../components/TabBar";
import { t } from "../../../core/translator";
import { useHistory } from "../../../router";
import { getTabPath, type Tab, TABS } from "./paths";

/**
 * Typed by Tab, so a new tab doesn't compile until it has an icon here and a title below.
 */
const ICONS: Readonly<Record<Tab, IconName>> = {
  status: "printer-pos",
  connection: "wifi",
  labels: "label-outline",
  advanced: "cog-outline",
};

/**
 * A function, so the texts are translated at each render and not once at import.
 */
const getTitles = (): Readonly<Record<Tab, string>> => ({
  status: t("Status"),
  connection: t("Connection"),
  labels: t("Labels"),
  advanced: t("Advanced"),
});

/** The tabs for one printer. */
export const TabBar = ({ printerId, tab }: { readonly printerId: string; readonly tab: Tab }) => {
  const history = useHistory();
  const titles = getTitles();
  return (
    <Tabs
      tabs={TABS.map((key) => ({ key, title: titles[key], icon: ICONS[key] }))}
      selected={tab}
      onSelect={(key) => history.push(getTabPath(printerId, key))}
    />
  );
};
