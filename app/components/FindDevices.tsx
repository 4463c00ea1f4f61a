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

interface Way {
  readonly name: string;
  /** Opens the browser's dialog. Gives whether somebody has chosen a device in it. */
  readonly choose: () => Promise<boolean>;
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
  const [isOpen, setIsOpen] = useState(false);
  const ways = findWays(kind);
  const [onlyWay, ...others] = ways;
  if (!onlyWay)
    return kind === "printer" && device.info.platform === "web" ? (
      <Text style={styles.note}>{t("This browser can't find new printers over USB or Bluetooth.")}</Text>
    ) : null;
  const choose = async (way: Way) => {
    if (await way.choose()) onChosen?.();
  };
  if (others.length === 0)
    return (
      <Button outlined onPress={() => void choose(onlyWay)}>
        {t("Find devices")}
      </Button>
    );
  return (
    <ContextMenu
      visible={isOpen}
      onDismiss={() => setIsOpen(false)}
      accessibilityLabel={t("Find devices")}
      anchor={
        <Button outlined onPress={() => setIsOpen(true)}>
          {t("Find devices")}
        </Button>
      }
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
  );
};

const styles = StyleSheet.create({ note: { textAlign: "center" } });
