import { Page } from "../../../components/Page";

export const PreInstallationGuide = () => <Page title="Next steps">{null}</Page>;
