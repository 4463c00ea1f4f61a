import { useSelector } from "react-redux";
import { ResponsiveGrid } from "../../../components/ResponsiveGrid";
import { genericKeyExtractor } from "../../../core/records/keyExtractors";
import { selectCloudPrinters } from "../../../peripherals/state/printers";
import { CloudPrinterSummaryCard } from "./CloudPrinterSummaryCard";

/** The number of columns by the width, as a card needs 300. */
const COLUMNS = { 0: 1, 632: 2, 948: 3 };

/** The printers of the location's other devices. */
const CloudPrinting = () => (
  <ResponsiveGrid
    data={useSelector(selectCloudPrinters)}
    keyExtractor={genericKeyExtractor}
    breakpoints={COLUMNS}
    renderItem={(printer) => <CloudPrinterSummaryCard printer={printer} />}
    cellStyle={{ padding: 8 }}
  />
);

export default CloudPrinting;
