import { StyleSheet, View } from "react-native";
import { EmptyState } from "../../components";
import { AppBar } from "../../components/AppBar";
import { t } from "../../core/translator";
import { useHistory } from "../../router";
import { getModuleOriginPath } from "../navigation/paths";

/** Stands in for a screen that is still to come, with a way back to where somebody came from. */
export const NotAvailableYet = ({ title }: { readonly title: string }) => {
  const history = useHistory();
  const leave = () => {
    const { key, pathname } = history.location;
    history.goBack();
    // The application was opened here.
    if (history.location.key === key) history.replace(`/${getModuleOriginPath(pathname).split("/")[1]}/main`);
  };
  return (
    <View style={styles.fill}>
      <AppBar title={title} onBackButtonPressed={leave} />
      <EmptyState icon="clock-outline" header={t("Not available yet.")} />
    </View>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
