import { useState } from "react";
import { Button, Divider, type PopupProps } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { RadioButtons } from "../../../components/RadioButtons";
import { t } from "../../../core/translator";
import {
  getUpdatedValue,
  REPEAT_TYPES,
  type RepeatOption,
  type RepeatType,
  translateFrequencyType,
} from "./repeat";
import { RepeatPanel } from "./RepeatPanel";

interface Props extends PopupProps<{ readonly repeatOption: RepeatOption }> {
  readonly initialValue: RepeatOption;
}

/** On which days a schedule repeats. Every way of closing answers with what is chosen. */
export const RepeatOptions = ({ initialValue, open, requestClose, complete }: Props) => {
  const [repeatOption, setRepeatOption] = useState(initialValue);
  const finish = () => {
    const hasNoDay = "days" in repeatOption && repeatOption.days.length === 0;
    complete({ repeatOption: hasNoDay ? getUpdatedValue("Custom") : repeatOption });
  };
  return (
    <Drawer visible={open} onClose={finish}>
      <Drawer.Header
        title={t("Repeat")}
        closeIcon="arrow-left"
        onClose={requestClose}
        rightItem={
          <Button asLink onPress={requestClose}>
            {t("DONE")}
          </Button>
        }
      />
      <Divider />
      <Drawer.Content style={{ padding: 0 }}>
        <RadioButtons<RepeatType>
          accessibilityLabel={t("Repeat")}
          data={REPEAT_TYPES.map((type) => ({
            value: type,
            label: translateFrequencyType(type),
            component: type !== "Daily" && (
              <RepeatPanel repeatOption={repeatOption} setRepeatOption={setRepeatOption} />
            ),
          }))}
          value={repeatOption.type}
          onValueChange={(type) => setRepeatOption(getUpdatedValue(type))}
        />
      </Drawer.Content>
    </Drawer>
  );
};
