import { checkIsIconName, type IconName } from "../../../components";
import { useText } from "../declarations";

/** An icon by its name. None while what is typed names none. */
export const useIconName = (label: string, initial: string): IconName | undefined => {
  const name = useText(label, initial);
  return checkIsIconName(name) ? name : undefined;
};
