import { Page } from "../../../components/Page";

export const SensorsMainContainer = () => <Page title="Sensors">{null}</Page>;
