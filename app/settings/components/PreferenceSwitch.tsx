import type { ReactNode } from "react";
import { useDispatch, useSelector } from "react-redux";
import { SwitchRow } from "../../components/settingsRows";
import type { State } from "../../core/store/state";
import { updatePreferenceIn } from "../../state/settings/deviceSettings";
import type { Preferences } from "../../state/settings/preferences";
import { selectDevicePreferences } from "../../state/settings/selectors";

type Group = "advanced" | "general" | "printers";
type FlagOf<Values> = {
  [Key in keyof Values]: Values[Key] extends boolean | null ? Key & string : never;
}[keyof Values];
/** Path of a preference that is on or off. */
type Flag = { [Name in Group]: readonly [group: Name, name: FlagOf<Preferences[Name]>] }[Group];

const readFlag = (state: State, [group, name]: Flag): boolean =>
  (selectDevicePreferences(state)[group] as Readonly<Record<string, boolean | null>>)[name] ?? false;

interface Props {
  readonly preference: Flag;
  readonly title: string;
  readonly details?: string;
  readonly isDisabled?: boolean;
  readonly toggleOnContent?: ReactNode;
  /** Shown instead of the stored preference, where something else decides too. */
  readonly value?: boolean;
}

/** Switches one of the device's preferences. The store changes at once; a task saves it. */
export const PreferenceSwitch = ({ preference, value, ...row }: Props) => {
  const dispatch = useDispatch();
  const stored = useSelector((state: State) => readFlag(state, preference));
  return (
    <SwitchRow
      {...row}
      name={preference[1]}
      value={value ?? stored}
      onSwitchChange={(_name, next) => dispatch(updatePreferenceIn(preference, next))}
    />
  );
};
