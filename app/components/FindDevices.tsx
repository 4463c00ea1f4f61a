import { useState } from "react";
import { StyleSheet } from "react-native";
import { t } from "../core/translator";
import { bluetoothLowEnergy, type BluetoothKind } from "../platform/bluetoothLowEnergy";
import { device } from "../platform/device";
import { serial } from "../platform/serial";
import { usb } from "../platform/usb";
import { Button } from "./Button";
import { ContextMenu } from "./Menu/ContextMenu";
import { Text } from "./Text";
import { useAppTheme } from "./theme";

interface Way {
  readonly name: string;
  /** Opens the browser's dialog. Gives whether somebody has chosen a device in it, or that the system refuses it. */
  readonly choose: () => Promise<boolean | "REFUSED">;
}

type DeviceKind = BluetoothKind | "scale";

const findWays = (kind: DeviceKind): readonly Way[] => {
  if (kind === "scale") return serial.choose ? [{ name: t("USB"), choose: serial.choose }] : [];
  const { choose } = bluetoothLowEnergy;
  return [
    ...(kind === "printer" && usb.choose ? [{ name: t("USB"), choose: usb.choose }] : []),
    ...(choose ? [{ name: t("Bluetooth"), choose: () => choose(kind) }] : []),
  ];
};

interface Props {
  readonly kind: DeviceKind;
  /** Searches find the device from now on. */
  readonly onChosen?: () => void;
}

/**
 * The button that opens the browser's own dialog of devices nearby. A browser shows them nowhere else, and only after a
 * tap. On other platforms searches find devices by themselves, and there is no button. A browser without such dialogs says
 * so, or people would wait for their new printer.
 */
export const FindDevices = ({ kind, onChosen }: Props) => {
  const { colors } = useAppTheme();
  const [isOpen, setIsOpen] = useState(false);
  /** The last attempt, or what has come of it. */
  const [attempt, setAttempt] = useState<unknown>();
  const ways = findWays(kind);
  const [onlyWay, ...others] = ways;
  if (!onlyWay)
    return kind === "printer" && device.info.platform === "web" ? (
      <Text style={styles.note}>{t("This browser can't find new printers over USB or Bluetooth.")}</Text>
    ) : null;
  const choose = async (way: Way) => {
    const begun = way.choose();
    setAttempt(begun);
    const outcome = await begun;
    setAttempt((last: unknown) => (last === begun ? outcome : last));
    if (outcome === true) onChosen?.();
  };
  const button = (
    <Button outlined onPress={() => (others.length === 0 ? void choose(onlyWay) : setIsOpen(true))}>
      {t("Find devices")}
    </Button>
  );
  return (
    <>
      {others.length === 0 ? (
        button
      ) : (
        <ContextMenu
          visible={isOpen}
          onDismiss={() => setIsOpen(false)}
          accessibilityLabel={t("Find devices")}
          anchor={button}
        >
          {ways.map((way) => (
            <ContextMenu.Item
              key={way.name}
              title={way.name}
              onPress={() => {
                setIsOpen(false);
                void choose(way);
              }}
            />
          ))}
        </ContextMenu>
      )}
      {attempt === "REFUSED" && (
        <Text role="alert" style={[styles.note, { color: colors.error }]}>
          {t("This computer doesn't let the browser use this printer.")}
        </Text>
      )}
    </>
  );
};

const styles = StyleSheet.create({ note: { maxWidth: "100%", textAlign: "center" } });
