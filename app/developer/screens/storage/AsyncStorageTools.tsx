const AsyncStorageTools = () => null;

export default AsyncStorageTools;
