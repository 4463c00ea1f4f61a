/*
 * Lets the user choose how a schedule repeats, with a radio button for each type and a panel of
 * details below all but the daily one. A choice is kept here for display and passed on at once, so
 * closing the drawer has nothing left to save.
 */
import { useState } from "react";
import { useSelector } from "react-redux";
import { Button, Divider, type PopupProps } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { RadioButtons } from "../../../components/RadioButtons";
import { t } from "../../../core/translator";
import { selectSettings } from "../../../state/settings/companySettings";
import {
  getUpdatedValue,
  REPEAT_TYPES,
  type RepeatOption,
  type RepeatType,
  translateFrequencyType,
} from "./repeat";
import { RepeatPanel } from "./RepeatPanel";

interface Props extends PopupProps {
  readonly initialValue: RepeatOption;
  /** Called at each choice, so that none is lost however the drawer is closed. */
  readonly onChange: (repeatOption: RepeatOption) => void;
}

export const RepeatOptions = ({ initialValue, onChange, open, requestClose, cancel }: Props) => {
  const { timezone } = useSelector(selectSettings);
  const [repeatOption, setRepeatOption] = useState(initialValue);
  // What is shown and what is passed on can differ. If the only chosen weekday is tapped off, the
  // drawer keeps "Weekly" with no days, so the user can pick another, while the caller gets the
  // starting value of "Custom" and so doesn't hold a repetition without days. The next tapped day
  // brings both together again.
  const choose = (option: RepeatOption) => {
    setRepeatOption(option);
    const hasNoDay = "days" in option && option.days.length === 0;
    onChange(hasNoDay ? getUpdatedValue("Custom", timezone) : option);
  };
  return (
    <Drawer visible={open} onClose={cancel}>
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
              <RepeatPanel repeatOption={repeatOption} setRepeatOption={choose} />
            ),
          }))}
          value={repeatOption.type}
          onValueChange={(type) => choose(getUpdatedValue(type, timezone))}
        />
      </Drawer.Content>
    </Drawer>
  );
};
