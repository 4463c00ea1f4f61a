import { StyleSheet, View } from "react-native";
import { AppBar } from "../../../components/AppBar";
import { t } from "../../../core/translator";
import { LIST_MAIN } from "../../../items/navigation/paths";
import { useHistory } from "../../../router";
import { ListInstanceContentRoute } from "../overview/ListInstanceContentRoute";

/** The lists of past days. So far it shows the one that a link leads to. */
export const ReviewContainer = () => {
  const history = useHistory();
  return (
    <View style={styles.fill}>
      <AppBar title={t("History")} onBackButtonPressed={() => history.push(LIST_MAIN)} />
      <ListInstanceContentRoute />
    </View>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
