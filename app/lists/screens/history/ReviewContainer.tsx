import { StyleSheet, View } from "react-native";
import { AppBar } from "../../../components/AppBar";
import { t } from "../../../core/translator";
import { LIST_MAIN } from "../../../items/navigation/paths";
import { useHistory, useWayBack } from "../../../router";
import { ListInstanceContentRoute } from "../overview/ListInstanceContentRoute";

/** The lists of past days. So far it shows the one that a link leads to. */
export const ReviewContainer = () => {
  const history = useHistory();
  const showCategories = () => history.goUp(LIST_MAIN);
  useWayBack(showCategories);
  return (
    <View style={styles.fill}>
      <AppBar title={t("History")} onBackButtonPressed={showCategories} />
      <ListInstanceContentRoute />
    </View>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
