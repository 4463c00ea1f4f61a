import { useHistory } from "../../router";
import type { IconName } from "../icon/Icon";
import { ListItem } from "../ListItem";

interface Props {
  readonly title: string;
  readonly details?: string;
  readonly icon?: IconName;
  readonly route: string;
  /** Called at each press, to log it. */
  readonly log?: () => void;
}

/** A settings row that leads to another page. */
export const NavigationRow = ({ title, details, icon, route, log }: Props) => {
  const history = useHistory();
  const open = () => {
    log?.();
    history.push(route);
  };
  return (
    <ListItem title={title} description={details} descriptionNumberOfLines={0} left={icon} onPress={open} />
  );
};
