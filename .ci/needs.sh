# Checks that this machine can build and run the game, and installs missing packages on Debian and Ubuntu. Other scripts source this file.
# Usage: needs COMMAND:PACKAGE ...    installs the package if the command is missing
#        needs PACKAGE ...            installs the package if dpkg doesn't know it

here=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

needs() {
  if ! command -v dotnet >/dev/null || ! dotnet --list-sdks | grep -q '^10\.'; then
    echo "Tollaven needs the .NET SDK 10. Get it at https://dotnet.microsoft.com/download or from your system's packages." >&2
    exit 1
  fi
  local missing=() pair
  for pair in npm:npm "$@"; do
    if [[ $pair == *:* ]]; then
      command -v "${pair%%:*}" >/dev/null || missing+=("${pair#*:}")
    elif command -v dpkg >/dev/null; then
      dpkg -s "$pair" >/dev/null 2>&1 || missing+=("$pair")
    fi
  done
  [ ${#missing[@]} = 0 ] && return
  if ! command -v apt-get >/dev/null; then
    echo "Please install first: ${missing[*]}" >&2
    exit 1
  fi
  local root=()
  [ "$(id -u)" = 0 ] || root=(sudo)
  echo "Installing ${missing[*]} ..."
  "${root[@]}" apt-get update -qq && DEBIAN_FRONTEND=noninteractive "${root[@]}" apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null || {
    echo "Could not install: ${missing[*]}" >&2
    exit 1
  }
}
