import { StyleSheet, View } from "react-native";
import { EmptyState } from "../../components";
import { AppBar } from "../../components/AppBar";
import { t } from "../../core/translator";
import { useHistory } from "../../router";
import { getModuleOriginPath } from "../navigation/paths";

/** Stands in for a screen that is still to come, with a way back to the start of its area. */
export const NotAvailableYet = ({ title }: { readonly title: string }) => {
  const history = useHistory();
  const [, area = ""] = getModuleOriginPath(history.location.pathname).split("/");
  return (
    <View style={styles.fill}>
      <AppBar title={title} onBackButtonPressed={() => history.push(`/${area}/main`)} />
      <EmptyState icon="clock-outline" header={t("Not available yet.")} />
    </View>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
