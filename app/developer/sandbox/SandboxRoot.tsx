import { SandboxProvider } from "./core/Sandbox";
import { MainLayout } from "./frame/MainLayout";
import type { ActiveComponent, SandboxEntry, SandboxPlugin } from "./types";

interface Props {
  readonly components: readonly SandboxEntry[];
  /** The first one is the outermost. */
  readonly plugins: readonly SandboxPlugin[];
  readonly initialComponent?: ActiveComponent;
}

/** Shows one component at a time, with all that can be changed of it. */
export const SandboxRoot = ({ components, plugins, initialComponent }: Props) => (
  <SandboxProvider initialComponent={initialComponent}>
    {plugins.reduceRight(
      (children, { id, provider: Provider, options }) => (
        <Provider key={id} options={options as never}>
          {children}
        </Provider>
      ),
      <MainLayout components={components} />,
    )}
  </SandboxProvider>
);
