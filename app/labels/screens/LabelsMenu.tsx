/*
 * Draws the menu behind the three dots: order and size of the tiles, then products, print queue
 * and help with printers. The current order and size are read from the store to mark the chosen
 * entries, and a choice is dispatched back there. All entries go through one helper that does its
 * work and closes the menu, whose open state is kept locally.
 */
import { useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Divider, Icon, IconButton, usePromisePortal } from "../../components";
import { ContextMenu } from "../../components/Menu";
import { openOrTell } from "../../components/openOrTell";
import { t } from "../../core/translator";
import { newUuid } from "../../core/uuid";
import { useOpenPrinterSettings } from "../../printers/useOpenPrinterSettings";
import { useHistory } from "../../router";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { isFeatureEnabled } from "../../state/featureToggles";
import { updatePreferenceIn } from "../../state/settings/deviceSettings";
import { selectLabelCardSize } from "../../state/settings/selectors";
import { useOpenPrintQueue } from "../components/printers/useOpenPrintQueue";
import { selectSortType, setSortType, sortTypes } from "../state/labels";
import { PRODUCTS_PATH } from "./paths";

/**
 * A function rather than a constant, so that the texts are translated at each render and follow a
 * change of language.
 */
const getSortOptions = () => [
  { id: sortTypes.Alphabetical, label: t("Sort A to Z") },
  { id: sortTypes.FrequentlyPrinted, label: t("Frequently printed") },
];
/**
 * The ids are stored as the preference itself. As constants they keep the types "small" and
 * "large" instead of string.
 */
const getCardSizes = () => [
  { id: "small" as const, label: t("Small tiles") },
  { id: "large" as const, label: t("Large tiles") },
];

const selectHasProducts = isFeatureEnabled(
  "MOBILE_DISABLE_PRODUCTS_GRID_TOOL",
  "MOBILE_DISABLE_PRODUCTS_GRID_TOOL_OVERRIDE",
);

/** The menu with settings for the tiles, and help with printers. */
export const LabelsMenu = () => {
  const dispatch = useDispatch();
  const history = useHistory();
  const hasProducts = useSelector(selectHasProducts);
  // Without a sign-in there is no id, and openProducts makes a new one at each call, so two such
  // openings have different owners.
  const personId = useSelector(selectAuthedPersonId);
  const { showPortal } = usePromisePortal();
  const openPrintQueue = useOpenPrintQueue();
  const openPrinterSettings = useOpenPrinterSettings();
  const [isOpen, setIsOpen] = useState(false);
  const sortType = useSelector(selectSortType);
  const cardSize = useSelector(selectLabelCardSize);
  const close = () => setIsOpen(false);
  // Makes a handler for an entry: it runs the change, then closes the menu. The result of the
  // change isn't awaited, so the menu closes at once even while the troubleshooting is still
  // loading. If the change throws at once, the menu stays open.
  const choose = (change: () => unknown) => () => {
    change();
    close();
  };
  // A table that waits for its person opens again for them. It takes nobody's place who has begun one without a sign-in.
  const openProducts = () => history.push(PRODUCTS_PATH, { owner: personId ?? newUuid() });
  // The troubleshooting is loaded when somebody asks for it. Loading happens inside the function
  // given to openOrTell, so a failed import rejects there and not in the handler of the entry.
  const openTroubleshooting = () =>
    openOrTell(async () => {
      const { PrinterTroubleshooting } =
        await import("../../printers/components/troubleshooting/PrinterTroubleshooting");
      showPortal(PrinterTroubleshooting);
    });
  const name = t("Options for labels");
  // The entry whose id equals the stored value is marked twice, as selected and with a check. For
  // the others the icon is false, which React doesn't draw. Products and its icon appear just
  // where the feature selector allows them.
  return (
    <ContextMenu
      visible={isOpen}
      onDismiss={close}
      accessibilityLabel={name}
      anchor={
        <IconButton iconName="dots-vertical" accessibilityLabel={name} onPress={() => setIsOpen(true)} />
      }
    >
      {getSortOptions().map(({ id, label }) => (
        <ContextMenu.Item
          key={id}
          title={label}
          selected={id === sortType}
          trailingIcon={id === sortType && <Icon name="check" />}
          onPress={choose(() => dispatch(setSortType(id)))}
        />
      ))}
      <Divider />
      {getCardSizes().map(({ id, label }) => (
        <ContextMenu.Item
          key={id}
          title={label}
          selected={id === cardSize}
          trailingIcon={id === cardSize && <Icon name="check" />}
          onPress={choose(() => dispatch(updatePreferenceIn(["labels", "cardSize"], id)))}
        />
      ))}
      <Divider />
      {hasProducts && (
        <ContextMenu.Item
          title={t("Products")}
          leadingIcon={<Icon name="table" />}
          onPress={choose(openProducts)}
        />
      )}
      <ContextMenu.Item
        title={t("Print queue")}
        leadingIcon={<Icon name="tray-full" />}
        onPress={choose(() => openPrintQueue())}
      />
      <ContextMenu.Item
        title={t("Printer settings")}
        leadingIcon={<Icon name="printer" />}
        onPress={choose(() => openPrinterSettings())}
      />
      <ContextMenu.Item
        title={t("Printer troubleshooting")}
        leadingIcon={<Icon name="help-circle-outline" />}
        onPress={choose(openTroubleshooting)}
      />
    </ContextMenu>
  );
};
