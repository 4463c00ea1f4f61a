# Starts the process of a test page on one core of the processor, and the next page on the next core. Its threads wake
# each other all the time, and between the cores of a virtual machine that takes a third more time.
all="$*"
page=${all##*--renderer-client-id=}
taskset -cp $((${page%% *} % $(nproc))) $$ > /dev/null 2>&1
exec "$@"
