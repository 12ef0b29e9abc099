/*
 * Keeps one JSON record in memory and moves it to and from a file in the documents folder. Reading
 * and writing go through the file writer it derives from, for which encrypt() and decrypt() supply
 * the sealing, or pass the text through when the file is plain.
 */
#include "framework/savefile.h"
#include "framework/log.h"
#include "framework/saveformats.h"
#include "stage/files.h"

qvSessionManager::qvSessionManager(Args a)
    : filename(std::move(a.filename)),
      key(std::move(a.key)),
      nocrypt(a.nocrypt),
      ornew(a.ornew),
      standard(std::move(a.standard)) {
  checkKey();
  if (!a.noload) load();
}

void qvSessionManager::checkKey() const {
  // Exactly one of the two must hold: a key, or nocrypt.
  if (key.has_value() == nocrypt)
    throw std::logic_error(filename +
                           (nocrypt ? ": a plain save file takes no key" : ": an enciphered save file needs its key"));
}

std::filesystem::path qvSessionManager::file() const { return stage::files::where().documents / filename; }

void qvSessionManager::load() {
  data = readfile(file());
  if (!data.is_null() || !ornew) return;
  data = standard;
  save();
}

bool qvSessionManager::save() {
  // Checked again, because key and nocrypt are public and may have changed since the constructor
  // ran.
  checkKey();
  return writefile(data, file());
}

bool qvSessionManager::save(nlohmann::json record) {
  data = std::move(record);
  return save();
}

std::optional<std::string> qvSessionManager::encrypt(const std::string& text) {
  if (nocrypt) return text;
  auto bytes = sealSave(text, *key, version);
  // Opens what was just sealed and compares it with the text, so bytes that can't be read back are
  // not handed on.
  if (openSave(bytes, *key).text != text) return {};
  return bytes;
}

std::optional<std::string> qvSessionManager::decrypt(const std::string& bytes) {
  if (nocrypt) return bytes;
  auto save = openSave(bytes, *key);
  // Set before the text is tested, so the version is known even for a damaged file.
  detectedFileVersion = save.version;
  if (save.text) return std::move(save.text);
  // Only these two can be named: the older kinds are recognised by opening successfully, so a
  // damaged one comes back as unknown.
  static const std::map<saveFormat, std::string> named = {{saveFormat::f3, "detected F3"},
                                                          {saveFormat::f4, "detected F4"}};
  const auto name = named.find(save.format);
  fail(corrupt, "File corrupt: Unable to load " + (name == named.end() ? "unknown" : name->second) +
                    " file format - data corrupt");
  Log::error("qvSessionManager : ({}) {}", errc, err);
  return {};
}
