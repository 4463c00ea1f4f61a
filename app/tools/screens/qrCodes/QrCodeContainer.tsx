/*
 * Loads the active QR code items, sorted by their text, and hands them to QrCodePrinter.
 * QueryState stands between the two, so loading and failure are not mistaken for an empty list.
 * Whoever is not a device admin is sent up to the tools.
 */
import { useEffect } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Page } from "../../../components/Page";
import { t } from "../../../core/translator";
import { QueryState, useLiveQuery } from "../../../graphql/client";
import { LabelPrintingProvider } from "../../../labels/printing/LabelPrintingProvider";
import { useHistory } from "../../../router";
import { TOOLS_ROOT } from "../../../router/paths";
import { selectIsDeviceAdmin } from "../../../state/auth/personAuth";
import type { QrCodeContainerQuery } from "./__generated__/QrCodeContainerQuery.graphql";
import { QrCodePrinter } from "./QrCodePrinter";

/**
 * The aliases give the rows the field names that QrCodePrinter expects, so they are passed on
 * without a mapping.
 */
const query = graphql`
  query QrCodeContainerQuery(
    $mode: ModeInput!
    $filter: ItemTemplatesFilter!
    $sortOrder: OrderItemTemplatesInput!
  ) {
    itemTemplates(mode: $mode, filter: $filter, sortOrder: $sortOrder) {
      id
      name: text
      qrcode: calculatedItemFormula
    }
  }
`;

const VARIABLES = {
  filter: { isActive: true, itemTypes: ["QR_CODE"] },
  sortOrder: { orderBy: "text", orderDirection: "ASC" },
} as const;

/** Prints the QR codes that items of checklists ask to scan. They are put up where the task has to be done. */
const QrCodeContainer = () => {
  const history = useHistory();
  const isDeviceAdmin = useSelector(selectIsDeviceAdmin);
  const items = useLiveQuery<QrCodeContainerQuery>(query, VARIABLES);
  // Runs again when the flag changes, so signing out while the screen is open leaves it too.
  useEffect(() => {
    if (!isDeviceAdmin) history.goUp(TOOLS_ROOT);
  }, [isDeviceAdmin, history]);
  return (
    <Page title={t("Print QR Codes")} parent={TOOLS_ROOT} scrolls={false}>
      <QueryState query={items} data={items.data?.itemTemplates} empty={<QrCodePrinter items={[]} />}>
        {(found) => <QrCodePrinter items={found} />}
      </QueryState>
    </Page>
  );
};

/**
 * The provider has to be above QrCodeContainer, because QrCodePrinter inside it calls
 * usePrintLabels.
 */
export const QrCodeContainerWithProvider = () => (
  <LabelPrintingProvider>
    <QrCodeContainer />
  </LabelPrintingProvider>
);
