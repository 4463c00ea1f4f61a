/*
 * Shows the rows for product, process and, where sensors apply, sensor, and reports choices
 * through callbacks. The selection itself belongs to the parent, which hands it back as props. On
 * mount the product drawer opens; a pick is reported first, and if that product has no default
 * process, the process drawer follows at once. The process found for the selected id also supplies
 * the temperature unit for the sensor row.
 */
import { useEffect, useEffectEvent } from "react";
import { EmptyState, usePromisePortal } from "../../../components";
import { SingleSelectDrawer } from "../../../components/SelectDrawer";
import { t } from "../../../core/translator";
import { ListConfigurationItem } from "../../../items/components/listPlan/ListConfigurationItem";
import { type ChosenSensor, SensorDeviceSelector } from "./SensorDeviceSelector";

interface Workflow {
  readonly id: string;
  readonly name?: string | null;
  readonly description?: string | null;
  readonly unit?: { readonly name?: string | null } | null;
}

interface Product {
  readonly id: string;
  readonly name?: string | null;
  /**
   * Options of the process drawer. Null, undefined and an empty list all lead to the drawer's
   * empty state.
   */
  readonly allowedWorkflows?: readonly Workflow[] | null;
  readonly defaultWorkflow?: Workflow | null;
}

export interface ContentProps {
  readonly isSensorsEnabled: boolean;
  readonly products: readonly Product[];
  readonly selectedProduct: string | null;
  readonly selectedWorkflow: string | null;
  readonly selectedSensorDevice: ChosenSensor | null;
  readonly onSelectProduct: (productId: string) => void;
  readonly onSelectWorkflow: (workflowId: string) => void;
  readonly onSelectSensorDevice: (sensor: ChosenSensor | null) => void;
}

const buildProductOptions = (products: readonly Product[]) =>
  products.map(({ id, name }) => ({ value: id, label: name ?? "" }));

const buildWorkflowOptions = (workflows: readonly Workflow[] | null | undefined) =>
  (workflows ?? []).map(({ id, name, description }) => ({
    value: id,
    label: name ?? "",
    details: description ?? undefined,
  }));

/**
 * The choices to make before a process starts. The list of products opens by itself, since a product is always needed.
 */
export const Content = ({
  isSensorsEnabled,
  products,
  selectedProduct,
  selectedWorkflow,
  selectedSensorDevice,
  onSelectProduct,
  onSelectWorkflow,
  onSelectSensorDevice,
}: ContentProps) => {
  const { showPortalAsync } = usePromisePortal();
  const findProduct = (id: string | null) => products.find((product) => product.id === id);
  const product = findProduct(selectedProduct);
  // Looked up among the selected product's own processes, so an id from another product finds
  // nothing and the sensor row gets a null unit.
  const workflow = product?.allowedWorkflows?.find(({ id }) => id === selectedWorkflow);

  // Takes the list and the selection as arguments because chooseProduct calls it from a closure
  // whose product and selectedWorkflow still belong to the former choice.
  const chooseWorkflow = async (workflows: Product["allowedWorkflows"], selected: string | null) => {
    const { data } = await showPortalAsync(SingleSelectDrawer<string>, {
      title: t("Select a process"),
      options: buildWorkflowOptions(workflows),
      selected,
      searchable: true,
      emptyState: workflows?.length ? undefined : (
        <EmptyState caption={t("This product has no processes.")} />
      ),
    });
    if (data) onSelectWorkflow(data.value);
  };
  const chooseProduct = async () => {
    const { data } = await showPortalAsync(SingleSelectDrawer<string>, {
      title: t("Select a product"),
      options: buildProductOptions(products),
      selected: selectedProduct,
      searchable: true,
      openSearchInitially: true,
    });
    if (!data) return;
    // Reported before the second drawer opens, so the product stays chosen even if no process is
    // picked there.
    onSelectProduct(data.value);
    const chosen = findProduct(data.value);
    // A product with a default process needs no second question. Without one, null is passed as
    // the selection, so that no process of the former product is marked.
    if (!chosen?.defaultWorkflow) await chooseWorkflow(chosen?.allowedWorkflows, null);
  };
  // An effect event reads the props of the latest render without being a dependency, so the effect
  // below can keep its empty list and run on mount instead of reopening the drawer whenever
  // products change.
  const begin = useEffectEvent(() => void chooseProduct());
  useEffect(() => begin(), []);

  return (
    <>
      <ListConfigurationItem
        icon="barcode"
        title={t("Product")}
        description={selectedProduct === null ? t("Select product...") : product?.name}
        onPress={() => void chooseProduct()}
      />
      <ListConfigurationItem
        icon="sun-snowflake"
        title={t("Process")}
        description={selectedWorkflow === null ? t("Select process...") : workflow?.name}
        disabled={selectedProduct === null}
        onPress={() => void chooseWorkflow(product?.allowedWorkflows, selectedWorkflow)}
      />
      {isSensorsEnabled && (
        <SensorDeviceSelector
          disabled={selectedProduct === null}
          selectedSensorDevice={selectedSensorDevice}
          onSelectSensorDevice={onSelectSensorDevice}
          unit={workflow?.unit?.name ?? null}
        />
      )}
    </>
  );
};
