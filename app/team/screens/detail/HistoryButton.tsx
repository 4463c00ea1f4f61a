import { StyleSheet } from "react-native";
import {
  type AppTheme,
  Icon,
  Text,
  Touchable,
  layoutMetrics,
  useDynamicStyleSheet,
} from "../../../components";
import { logLists } from "../../../core/logging";
import { t } from "../../../core/translator";
import { LIST_REVIEW_BY_GROUP } from "../../../items/navigation/paths";
import { LIST_HISTORY_BUTTON } from "../../../listEngine/logEvents";
import { useHistory, useLeaving } from "../../../router";
import { stringifyQuery } from "../../../router/queryString";

/** Leads to the lists of past days that were the person's. */
export const HistoryButton = ({ personId }: { readonly personId: string }) => {
  const styles = useDynamicStyleSheet(sheet);
  const history = useHistory();
  const open = useLeaving(() => {
    void logLists(LIST_HISTORY_BUTTON, { personId });
    history.push(`${LIST_REVIEW_BY_GROUP.DAY}?${stringifyQuery({ personIds: [personId] })}`);
  });
  return (
    <Touchable onPress={open} style={styles.pill}>
      <Icon name="history" color={styles.icon.color} />
      <Text variant="subtitle2">{t("List history")}</Text>
    </Touchable>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    pill: {
      minHeight: layoutMetrics.touchTarget,
      flexDirection: "row",
      alignItems: "center",
      gap: 10,
      paddingHorizontal: 16,
      borderWidth: 1,
      borderRadius: 16,
      borderColor: colors.divider,
    },
    icon: { color: colors.primary },
  });
