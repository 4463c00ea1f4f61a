const Benchmarks = () => null;

export default Benchmarks;
