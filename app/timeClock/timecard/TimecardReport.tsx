import type { PopupProps } from "../../components";
import { Drawer } from "../../components/Drawer";
import { t } from "../../core/translator";
import { Timecard } from "./Timecard";

/** The timecard as a pop-up. It closes when the person signs out. */
const TimecardReport = ({ open, requestClose, cancel }: PopupProps) => (
  <Drawer visible={open} onClose={cancel} width={480}>
    <Drawer.Header title={t("My timecard")} onClose={requestClose} />
    <Timecard />
  </Drawer>
);

export default TimecardReport;
