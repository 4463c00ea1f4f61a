const SyncTools = () => null;

export default SyncTools;
