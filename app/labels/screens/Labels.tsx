import { StyleSheet, View } from "react-native";
import { AppBar } from "../../components/AppBar";
import { StoreModules } from "../../components/StoreModules";
import { t } from "../../core/translator";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { type RouteEntry, Routes } from "../../router";
import { LABELS_ROOT } from "../../router/paths";
import { usePrinterStatusChecks } from "../components/usePrinterStatusChecks";
import { LabelsModule } from "../state/LabelsModule";
import LabelsContainer from "./catalogue/LabelsContainer";

const MODULES = [LabelsModule];
const ROUTES: readonly RouteEntry[] = [{ path: `${LABELS_ROOT}/:id?`, component: LabelsContainer }];

/** Where people find labels and print them. */
const Labels = () => (
  <StoreModules modules={MODULES}>
    <LabelsMainContainer />
  </StoreModules>
);

const LabelsMainContainer = () => {
  usePrinterStatusChecks();
  return (
    <ErrorBoundary componentName="Labels">
      <View style={styles.fill}>
        <AppBar title={t("Labels")} />
        <Routes routes={ROUTES} />
      </View>
    </ErrorBoundary>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });

export default Labels;
