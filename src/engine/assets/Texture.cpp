#include "engine/assets/Texture.h"

#include <png.h>

#include <algorithm>
#include <fstream>
#include <sstream>

#include "engine/assets/Sprite.h"
#include "engine/base/Log.h"

namespace vaylorn {

namespace {

/// What displays can take as one picture.
constexpr int32_t largestSide = 16384;
/// Of a picture that comes with a voyage or from the net: the game writes and shows none that is larger.
constexpr int32_t largestForeignSide = 2048;
/// The most pixels that one byte of a PNG file can stand for: 1032 bytes unpacked, eight pixels each.
constexpr size_t mostPixelsPerByte = 1032 * 8;
constexpr size_t bytesPerPixel = 4;

constexpr std::string_view standInPath = "pictures/StandIn";
constexpr int32_t standInSize = 64;
constexpr int32_t standInField = 8;

uint8_t ToByte(float part) { return static_cast<uint8_t>(RoundToInt(Clamp01(part) * 255)); }

/// In colours that no artist leaves in a picture.
void ShowStandIn(Texture& picture) {
    for (int32_t y = 0; y < picture.Height(); ++y) {
        for (int32_t x = 0; x < picture.Width(); ++x) {
            const bool isDark = (x / standInField + y / standInField) % 2 == 1;
            picture.SetPixel(x, y, isDark ? Colour{0.2f, 0, 0.2f, 1} : Colour{1, 0, 1, 1});
        }
    }
}

std::unique_ptr<Texture> MakeStandIn() {
    auto picture = std::make_unique<Texture>(standInSize, standInSize);
    ShowStandIn(*picture);
    return picture;
}

void WarnOfStandIn(const std::filesystem::path& file) {
    Log::Write({LogKind::Warning, "the picture can't be read; a stand-in is shown", file.string()});
}

/// What a PNG file says of itself at its beginning.
struct PngHead {
    std::array<char, 16> Mark;
    std::array<uint8_t, 4> Width;
    std::array<uint8_t, 4> Height;
};
constexpr std::string_view pngMark("\x89PNG\r\n\x1a\n\0\0\0\rIHDR", sizeof PngHead::Mark);

int64_t ToNumber(const std::array<uint8_t, 4>& bytes) {
    return std::accumulate(bytes.begin(), bytes.end(), int64_t{0},
                           [](int64_t number, uint8_t byte) { return number << 8 | byte; });
}

/// The file says how large it is; memory is given only for what it can really hold.
bool IsPossible(int64_t width, int64_t height, size_t fileSize) {
    return width > 0 && height > 0 && width <= largestSide && height <= largestSide &&
           static_cast<size_t>(width * height) <= fileSize * mostPixelsPerByte;
}

std::string ContentOf(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    std::ostringstream content;
    content << stream.rdbuf();
    return std::move(content).str();
}

struct PngPicture {
    int32_t Width = 0;
    int32_t Height = 0;
    std::vector<uint8_t> Bytes;
};

std::optional<PngPicture> Decoded(std::string_view png, int32_t largest) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, png.data(), png.size())) return std::nullopt;
    const bool isTooLarge = std::max(image.width, image.height) > static_cast<png_uint_32>(largest);
    if (isTooLarge || !IsPossible(image.width, image.height, png.size())) {
        png_image_free(&image);
        return std::nullopt;
    }
    image.format = PNG_FORMAT_RGBA;
    image.flags |= PNG_IMAGE_FLAG_16BIT_sRGB;
    PngPicture picture = {static_cast<int32_t>(image.width), static_cast<int32_t>(image.height), {}};
    picture.Bytes.resize(size_t{image.width} * image.height * bytesPerPixel);
    // A negative row length is for pictures that lie in memory from the lowest row up.
    const auto rowLength = -static_cast<png_int_32>(image.width * bytesPerPixel);
    if (!png_image_finish_read(&image, nullptr, picture.Bytes.data(), rowLength, nullptr))
        return std::nullopt;
    return picture;
}

/// None when the file is broken.
std::vector<uint8_t> PixelsOf(const std::filesystem::path& file) {
    std::optional<PngPicture> picture = Decoded(ContentOf(file), largestSide);
    return picture ? std::move(picture->Bytes) : std::vector<uint8_t>();
}

std::unique_ptr<Texture> LoadPng(const std::filesystem::path& file) {
    if (std::unique_ptr<Texture> picture = Texture::Open(file)) return picture;
    WarnOfStandIn(file);
    return MakeStandIn();
}

}  // namespace

uint32_t Texture::NextVersion() {
    static uint32_t last = 0;
    return ++last;
}

Texture::Texture(int32_t width, int32_t height) : _width(width), _height(height), _version(NextVersion()) {
    if (width < 0 || height < 0 || width > largestSide || height > largestSide) {
        throw InvalidArgument("no picture can have " + std::to_string(width) + " x " +
                              std::to_string(height) + " pixels");
    }
    _bytes.resize(static_cast<size_t>(width) * static_cast<size_t>(height) * bytesPerPixel);
}

Colour Texture::GetPixel(int32_t x, int32_t y) const {
    if (IsEmpty()) return {0, 0, 0, 0};
    x = std::clamp(x, 0, _width - 1);
    y = std::clamp(y, 0, _height - 1);
    const uint8_t* const pixel = &Pixels()[(static_cast<size_t>(y) * _width + x) * bytesPerPixel];
    return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f};
}

void Texture::SetPixel(int32_t x, int32_t y, Colour colour) {
    if (x < 0 || y < 0 || x >= _width || y >= _height) return;
    uint8_t* const pixel = &Pixels()[(static_cast<size_t>(y) * _width + x) * bytesPerPixel];
    pixel[0] = ToByte(colour.R);
    pixel[1] = ToByte(colour.G);
    pixel[2] = ToByte(colour.B);
    pixel[3] = ToByte(colour.A);
}

void Texture::Apply(int32_t firstRow, int32_t rowCount) {
    _version = NextVersion();
    const bool isFirst = _changed.First == _changed.End;
    _changed = {isFirst ? firstRow : std::min(_changed.First, firstRow),
                isFirst ? firstRow + rowCount : std::max(_changed.End, firstRow + rowCount)};
}

Texture::Rows Texture::TakeChanges(uint32_t knownVersion) const {
    const bool isKnown = knownVersion != 0 && knownVersion == _takenVersion;
    _takenVersion = _version;
    const Rows changed = std::exchange(_changed, {});
    return isKnown ? changed : Rows{0, _height};
}

std::unique_ptr<Texture> Texture::CopyArea(int32_t x, int32_t y, int32_t width, int32_t height) const {
    auto copy = std::make_unique<Texture>(width, height);
    const int32_t left = std::max(x, 0);
    const int32_t right = std::min(x + width, _width);
    for (int32_t row = std::max(y, 0); left < right && row < std::min(y + height, _height); ++row) {
        std::copy_n(&Pixels()[(static_cast<size_t>(row) * _width + left) * bytesPerPixel],
                    (right - left) * bytesPerPixel,
                    &copy->_bytes[(static_cast<size_t>(row - y) * width + left - x) * bytesPerPixel]);
    }
    return copy;
}

bool Texture::BindTo(ReferenceSlot& slot) {
    if (slot.Set(*this)) return true;
    if (slot.TypeName() != TypeName<Sprite>()) return false;
    const std::string path = Path() + " (whole)";
    const Ref<Asset> known = Assets::Find(path);
    return slot.Set(known ? *known : *Assets::Add(path, std::make_unique<Sprite>(*this)));
}

std::string Texture::EncodePng() const {
    if (IsEmpty()) throw InvalidArgument("a picture without pixels can't be encoded");
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(_width);
    image.height = static_cast<png_uint_32>(_height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string png(size, '\0');
    const png_int_32 rowLength = -_width * static_cast<png_int_32>(bytesPerPixel);
    if (!png_image_write_to_memory(&image, png.data(), &size, 0, Pixels().data(), rowLength, nullptr)) {
        throw GameError(std::string("the picture can't be encoded: ") + image.message);
    }
    png.resize(size);
    return png;
}

bool Texture::DecodePng(std::string_view png) {
    std::optional<PngPicture> picture = Decoded(png, largestForeignSide);
    if (!picture) return false;
    _file.clear();
    _bytes = std::move(picture->Bytes);
    _width = picture->Width;
    _height = picture->Height;
    Apply();
    return true;
}

std::unique_ptr<Texture> Texture::Open(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    PngHead head{};
    stream.read(reinterpret_cast<char*>(&head), sizeof head);
    const int64_t width = ToNumber(head.Width);
    const int64_t height = ToNumber(head.Height);
    if (!stream || !std::ranges::equal(head.Mark, pngMark) || !IsPossible(width, height, file_size(file)))
        return nullptr;
    auto picture = std::make_unique<Texture>(0, 0);
    picture->_width = static_cast<int32_t>(width);
    picture->_height = static_cast<int32_t>(height);
    picture->_file = file;
    return picture;
}

void Texture::ReadAhead() const {
    if (_file.empty() || _reading.valid()) return;
    _reading = std::async(std::launch::async, [file = _file] { return PixelsOf(file); });
}

std::vector<uint8_t>& Texture::Pixels() const {
    if (_file.empty()) return _bytes;
    const std::filesystem::path file = std::exchange(_file, {});
    _bytes = _reading.valid() ? _reading.get() : PixelsOf(file);
    const size_t size = static_cast<size_t>(_width) * static_cast<size_t>(_height) * bytesPerPixel;
    if (_bytes.size() != size) {
        WarnOfStandIn(file);
        _bytes.resize(size);
        ShowStandIn(const_cast<Texture&>(*this));
    }
    return _bytes;
}

void RegisterTextures() {
    Assets::RegisterFiles<Texture>(".png", LoadPng, standInPath);
    Assets::Register<Sprite>();
    Assets::SetStandIn<Sprite>(standInPath);
    Assets::Add(standInPath, MakeStandIn());
}

}  // namespace vaylorn
