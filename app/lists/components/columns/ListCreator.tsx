import { useAuth } from "../../../auth/components/AuthProvider";
import { ColumnAction } from "../../../components/SideColumn";
import { t } from "../../../core/translator";
import {
  ADD,
  getListModeFromPath,
  injectAdditionalParams,
  START_TIME_TEMP_LOG,
  WORK_ORDER_TEMPLATES,
} from "../../../items/navigation/paths";
import { LIST_MODULES } from "../../../listEngine/constants";
import { type History, useHistory } from "../../../router";

export type ListModule = (typeof LIST_MODULES)[keyof typeof LIST_MODULES];

/** Keeps the query of the column, so that the new list can go into the same folder. */
const getCreationPath = (module: ListModule | undefined, { location }: History): string => {
  if (module === LIST_MODULES.TimeTemperature) return START_TIME_TEMP_LOG;
  if (module === LIST_MODULES.WorkOrders) return WORK_ORDER_TEMPLATES;
  const { pathname, search } = location;
  const mode = getListModeFromPath(pathname, search);
  return injectAdditionalParams({ path: ADD, search, queryParams: { mode } });
};

interface Props {
  /** Only the first one counts: it decides what is created. */
  readonly listModules: readonly ListModule[];
}

/** The button that adds a list, process or work order. It asks for a PIN first when nobody is signed in. */
export const ListCreator = ({ listModules }: Props) => {
  const { ifAuthedPersonDo } = useAuth();
  const history = useHistory();
  return (
    <ColumnAction
      accessibilityLabel={
        listModules[0] === LIST_MODULES.WorkOrders ? t("Create work order") : t("Create list")
      }
      onPress={() => ifAuthedPersonDo(() => history.push(getCreationPath(listModules[0], history)))}
    />
  );
};
