/*
 * Renders a button that logs the press and then goes to the day lists, with the person's id in the
 * query string as the filter. It shows nothing to users without access to lists.
 */
import { useSelector } from "react-redux";
import { logLists } from "../../../core/logging";
import { t } from "../../../core/translator";
import { LIST_REVIEW_BY_GROUP } from "../../../items/navigation/paths";
import { LIST_HISTORY_BUTTON } from "../../../listEngine/logEvents";
import { useHistory, useLeaving } from "../../../router";
import { stringifyQuery } from "../../../router/queryString";
import { selectHasAccessToLists } from "../../../state/settings/selectors";
import { RecordButton } from "./RecordButton";

/** Opens the lists of past days that were assigned to this person. */
export const HistoryButton = ({ personId }: { readonly personId: string }) => {
  const history = useHistory();
  const hasLists = useSelector(selectHasAccessToLists);
  const open = useLeaving(() => {
    // Not awaited, so that slow logging can't hold up the navigation.
    void logLists(LIST_HISTORY_BUTTON, { personId });
    history.push(`${LIST_REVIEW_BY_GROUP.DAY}?${stringifyQuery({ personIds: [personId] })}`);
  });
  // Has to stay below the hooks, which React needs in the same order at each render.
  if (!hasLists) return null;
  return <RecordButton icon="history" label={t("Assigned lists")} onPress={open} />;
};
