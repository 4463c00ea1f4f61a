import { Page } from "../../../components/Page";

export const SensorSetup = () => <Page title="Sensors">{null}</Page>;
