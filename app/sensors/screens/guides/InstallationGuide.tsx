import { Page } from "../../../components/Page";

export const InstallationGuide = () => <Page title="Installation Guide">{null}</Page>;
