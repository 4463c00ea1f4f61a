/*
 * Shows the live weight of a connected scale, as a gallery or as a grid of units, and offers
 * calibration and label tasks in the menu. The hook for the scale supplies the reading, and this
 * screen adds the tare, which the views subtract when they draw. Without a device there is an
 * empty state with a search for one. Calibration runs in a dialog over the tools while this screen
 * is closed, and the screen is opened again afterwards.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useAtSignOut } from "../../../auth/components/useAtSignOut";
import { type AppTheme, useDynamicStyleSheet, usePromisePortal } from "../../../components";
import { confirm } from "../../../components/confirm";
import { EmptyState } from "../../../components/EmptyState";
import { FindDevices } from "../../../components/FindDevices";
import { MenuButton } from "../../../components/Menu/MenuButton";
import { openOrTell } from "../../../components/openOrTell";
import { Page } from "../../../components/Page";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import { useOpenPrintQueue } from "../../../labels/components/printers/useOpenPrintQueue";
import { useOpenPrinterSettings } from "../../../printers/useOpenPrinterSettings";
import { useHistory } from "../../../router";
import { LABELS_ROOT, TOOLS_ROOT } from "../../../router/paths";
import { ScaleHint } from "../../../scale/components/ScaleHint";
import { useWeightScaleReading } from "../../../scale/useWeightScaleReading";
import { WEIGHT_SCALE_PATH } from "../../paths";
import type { Tare } from "./WeightScaleDisplay";
import { WeightScaleGallery, WeightScaleGrid } from "./weightScaleViews";

/**
 * Subtracting zero changes no weight, so the views need no separate case for a missing tare.
 */
const NO_TARE: Tare = { value: 0, unit: "g" };

export const WeightScale = () => {
  const styles = useDynamicStyleSheet(sheet);
  // A device can be known while it is not connected: after it is unplugged, its last weight stays
  // on the screen and only the hint changes.
  const { device, connected, reading, isOutOfRange, enableCalibration, lastCalibration, clearCalibration } =
    useWeightScaleReading();
  const [isGrid, setIsGrid] = useState(false);
  const [tare, setTare] = useState(NO_TARE);
  // The tare belongs to the person who took it. Left in place, it would silently lower the weights
  // of whoever signs in next.
  useAtSignOut(() => setTare(NO_TARE));
  const history = useHistory();
  const { showPortalAsync } = usePromisePortal();
  const openPrintQueue = useOpenPrintQueue();
  const openPrinterSettings = useOpenPrinterSettings();

  /** Closes this screen first: a scale sends its readings to one listener at a time. */
  const calibrateScale = () =>
    openOrTell(async () => {
      // Loaded before the screen is left, so if the load fails, the person is still on the scale
      // screen.
      const { ScaleCalibration } = await import("./calibration/ScaleCalibration");
      // Replacing here and on the way back keeps a single history entry. The screen starts afresh
      // when it returns, without the tare and in the gallery view.
      history.replace(TOOLS_ROOT);
      await showPortalAsync(ScaleCalibration);
      // If the person was signed out meanwhile, the app shows another screen, which stays.
      if (history.location.pathname === TOOLS_ROOT) history.replace(WEIGHT_SCALE_PATH);
    });
  const { save: clear } = useSave(() => clearCalibration(), {
    event: "SCALE_CALIBRATION_CLEAR_FAILED",
    text: t("The calibration could not be cleared."),
  });
  // Nothing is cleared unless the question is confirmed. A failure after that is told by useSave,
  // with the text given above.
  const askToClear = async () => {
    const question = {
      title: t("Are you sure?"),
      text: t("Clear the current scale calibration?"),
      confirmText: t("Yes, clear the calibration"),
    };
    if (await confirm(question)) await clear();
  };

  // The tare keeps the unit of its reading: 250 g taken now makes a later 1 kg show as 0.75 kg. It
  // is taken from the full reading, not from the weight after the old tare, so a second press
  // replaces the tare instead of adding to it. Without a reading, the press removes the tare.
  const views = { reading, tare, takeTare: () => setTare(reading ?? NO_TARE) };
  const canCalibrate = device !== undefined && enableCalibration === true;
  const isCalibrated = lastCalibration !== undefined;
  // The divider follows the last calibration entry: it is below "Calibrate scale" until there is a
  // calibration, then below "Clear calibration".
  const options = [
    ...(device
      ? [
          {
            text: isGrid ? t("Gallery view") : t("Grid view"),
            iconName: isGrid ? ("view-gallery-outline" as const) : ("grid" as const),
            onPress: () => setIsGrid(!isGrid),
          },
        ]
      : []),
    ...(canCalibrate
      ? [
          {
            text: t("Calibrate scale"),
            iconName: "format-indent-increase" as const,
            trailingDivider: !isCalibrated,
            onPress: () => void calibrateScale(),
          },
        ]
      : []),
    ...(canCalibrate && isCalibrated
      ? [
          {
            text: t("Clear calibration"),
            iconName: "cancel" as const,
            trailingDivider: true,
            onPress: () => void askToClear(),
          },
        ]
      : []),
    {
      text: t("Go to labels"),
      iconName: "sticker-outline" as const,
      onPress: () => history.push(LABELS_ROOT),
    },
    { text: t("Print queue"), iconName: "tray-full" as const, onPress: () => openPrintQueue() },
    { text: t("Printer settings"), iconName: "cog" as const, onPress: () => void openPrinterSettings() },
  ];

  // Asks for an item only while the scale is connected. A load out of range gets its own text,
  // since placing another item would not help there.
  const getHint = () => {
    if (!connected) return undefined;
    return isOutOfRange ? t("The scale cannot weigh this") : t("Place item on scale");
  };
  return (
    <Page
      title={t("Weight Scale")}
      parent={TOOLS_ROOT}
      scrolls={false}
      actions={<MenuButton options={options} />}
    >
      {device ? (
        <>
          {isGrid ? <WeightScaleGrid {...views} /> : <WeightScaleGallery {...views} />}
          <View style={styles.bar}>
            <ScaleHint variant="h6" hint={getHint()} />
          </View>
        </>
      ) : (
        <EmptyState
          icon="scale"
          header={t("No Weight Scale Connected")}
          caption={t("Please connect a USB weight scale to view readings.")}
        >
          <FindDevices kind="scale" />
        </EmptyState>
      )}
    </Page>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    bar: {
      minHeight: 72,
      alignItems: "center",
      justifyContent: "center",
      borderTopWidth: 1,
      borderTopColor: colors.divider,
    },
  });
