import { Page } from "../../../components/Page";

export const HubSetup = () => <Page title="Gateways">{null}</Page>;
