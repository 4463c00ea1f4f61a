import { Page } from "../../../components/Page";

export const GatewayOptions = () => <Page title="Gateway Setup">{null}</Page>;
