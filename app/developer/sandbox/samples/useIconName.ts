import { checkIsIconName, type IconName } from "../../../components";
import { useText } from "../declarations";

/** A control for the name of an icon. Undefined while the typed name is unknown. */
export const useIconName = (label: string, initial: string): IconName | undefined => {
  const name = useText(label, initial);
  return checkIsIconName(name) ? name : undefined;
};
