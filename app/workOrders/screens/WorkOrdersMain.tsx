/*
 * Lays out a side column beside a placeholder that stands in the content area as long as no work
 * order is selected. The column leads to the open and the closed work orders by the same path
 * constants that the route table of the area uses.
 */
import { ScrollView } from "react-native";
import { SideColumn } from "../../components/SideColumn";
import { t } from "../../core/translator";
import { WORK_ORDER_HISTORY, WORK_ORDER_INSTANCES } from "../../items/navigation/paths";
import { LIST_MODULES } from "../../listEngine/constants";
import { ListCreator } from "../../lists/components/columns/ListCreator";
import { Section } from "../../lists/components/columns/Section";
import { ModuleStart } from "../../lists/components/ModuleStart";
import { NoSelectedState } from "../components/NoSelectedState";

/** First screen of the area, with the choice between open and closed work orders. */
export const WorkOrdersMain = () => (
  <ModuleStart title={t("Work Orders")} column={<WorkOrderCategories />} content={<NoSelectedState />} />
);

/**
 * ListCreator stands outside the ScrollView, so it keeps its place while the categories scroll. It
 * is given the work order module alone.
 */
const WorkOrderCategories = () => (
  <SideColumn>
    <ScrollView>
      <Section
        header={null}
        categories={[
          { key: "openWorkOrders", title: t("Open work orders"), route: WORK_ORDER_INSTANCES },
          { key: "closedWorkOrders", title: t("Closed work orders"), route: WORK_ORDER_HISTORY },
        ]}
      />
    </ScrollView>
    <ListCreator listModules={[LIST_MODULES.WorkOrders]} />
  </SideColumn>
);
