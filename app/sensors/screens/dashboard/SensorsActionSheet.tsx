/*
 * Offers the kinds of device that can be added in a bottom sheet and reports the one picked to
 * whoever opened it. A press doesn't answer at once: it stores the choice and asks the sheet to
 * close, and the closing then completes with that choice or cancels.
 */
import { useState } from "react";
import type { PopupProps } from "../../../components";
import { BottomSheet } from "../../../components/BottomSheet";
import { t } from "../../../core/translator";

export type NewDevice = "gateway" | "sensor" | "visualAlert";

interface Props extends PopupProps<NewDevice> {
  readonly disabledOptions?: readonly NewDevice[];
  readonly hiddenOptions?: readonly NewDevice[];
}

/** Asks what kind of device to add. It completes once it has closed, to make room for what follows. */
export const SensorsActionSheet = ({
  disabledOptions = [],
  hiddenOptions = [],
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  // Null until an option is pressed, so a sheet closed in any other way ends in cancel().
  const [chosen, setChosen] = useState<NewDevice | null>(null);
  // "as const" keeps the ids as literal types, which lets them be compared with and stored as
  // NewDevice.
  const options = [
    { id: "gateway", text: t("Setup Gateway"), iconName: "router-wireless" },
    { id: "sensor", text: t("Connect Sensor"), iconName: "access-point" },
    { id: "visualAlert", text: t("Connect Visual Alert Device"), iconName: "alarm-light" },
  ] as const;
  return (
    <BottomSheet
      visible={open}
      onClose={() => (chosen === null ? cancel() : complete(chosen))}
      renderHeader={() => <BottomSheet.Header borderless title={t("Add and manage")} />}
      renderContent={() =>
        options
          .filter(({ id }) => !hiddenOptions.includes(id))
          .map(({ id, ...option }) => {
            // A disabled option stays visible and says why, while a hidden one was filtered out
            // before.
            const isDisabled = disabledOptions.includes(id);
            return (
              <BottomSheet.RowItem
                key={id}
                {...option}
                description={isDisabled ? t("A gateway has to connect first.") : undefined}
                disabled={isDisabled}
                onPress={() => {
                  // The choice has to be stored for onClose to find it; closing alone would count
                  // as a cancel.
                  setChosen(id);
                  requestClose();
                }}
              />
            );
          })
      }
    />
  );
};
