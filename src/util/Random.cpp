/*
 * Draws numbers, texts, names and shuffle orders, normally from the cipher's random bytes. While a
 * RepeatableRandom lives, its seeded generator on the shared stack answers instead, and the names
 * and strings follow it because they draw through RandomRange. Shuffling works differently: it
 * takes a single seed, from that stack or from the clock, and runs a generator of its own, so a
 * long list uses up no more of the outer sequence than a short one.
 */
#include "util/Random.h"

#include "engine/storage/Cipher.h"
#include "util/SeededRandom.h"
#include "util/Time.h"
#include "util/text/Language.h"

#include <cstring>

namespace {

// clang-format off
constexpr std::u16string_view kFamilyNames
    = u"赵钱孙李周吴郑王冯陈楮卫蒋沈韩杨朱秦尤许何吕施张孔曹严华金魏陶姜戚谢邹喻柏水窦章云苏潘葛奚范彭郎鲁韦"
      u"昌马苗凤花方俞任袁柳酆鲍史唐费廉岑薛雷贺倪汤滕殷罗毕郝邬安常乐于时傅皮卞齐康伍余元卜顾孟平黄和穆萧尹"
      u"姚邵湛汪祁毛禹狄米贝明臧计伏成戴谈宋茅庞熊纪舒屈项祝董梁杜阮蓝闽席季麻强贾路娄危江童颜郭梅盛林刁锺徐"
      u"丘骆高夏蔡田樊胡凌霍虞万支柯昝管卢莫经房裘缪干解应宗丁宣贲邓郁单杭洪包诸左石崔吉钮龚程嵇邢滑裴陆荣翁"
      u"荀羊於惠甄麹家封芮羿储靳汲邴糜松井段富巫乌焦巴弓牧隗山谷车侯宓蓬全郗班仰秋仲伊宫宁仇栾暴甘斜厉戎祖武"
      u"符刘景詹束龙叶幸司韶郜黎蓟薄印宿白怀蒲邰从鄂索咸籍赖卓蔺屠蒙池乔阴郁胥能苍双闻莘党翟谭贡劳逄姬申扶堵"
      u"冉宰郦雍郤璩桑桂濮牛寿通边扈燕冀郏浦尚农温别庄晏柴瞿阎充慕连茹习宦艾鱼容向古易慎戈廖庾终暨居衡步都耿"
      u"满弘匡国文寇广禄阙东欧殳沃利蔚越夔隆师巩厍聂晁勾敖融冷訾辛阚那简饶空曾毋沙乜养鞠须丰巢关蒯相查后荆红"
      u"游竺权逑盖益桓公";
constexpr std::u16string_view kMaleNames
    = u"一二三四五六七八九十瑞凡佳涛昌进林有坚和彪博诚先敬震振壮会群豪心邦承乐绍功松善厚庆磊民友裕河哲江超浩"
      u"亮政谦亨奇固之轮翰朗伯宏言若鸣朋斌梁栋维启克伦翔旭鹏泽晨辰士以建家致树炎德行时泰盛雄琛钧冠策腾伟刚勇"
      u"毅俊峰强军平保东文辉力明永健世广志义兴良海山仁波宁贵福生龙元全国胜学祥才发成康星光天达安岩中茂武新利"
      u"清飞彬富顺信子杰楠榕风航弘";
// Pick draws by position, so a character that stands here twice, such as 筠, comes up twice as
// often as one that stands here once.
constexpr std::u16string_view kFemaleNames
    = u"一二三四五六七八九十嘉琼桂娣叶璧璐娅琦晶妍茜秋珊莎锦黛青倩婷姣婉娴瑾颖露瑶怡婵雁蓓纨仪荷丹蓉眉君琴蕊"
      u"薇菁梦岚苑婕馨瑗琰韵融园艺咏卿聪澜纯毓悦昭冰爽琬茗羽希宁欣飘育滢馥筠柔竹霭凝晓欢霄枫芸菲寒伊亚宜可姬"
      u"舒影荔枝思丽秀娟英华慧巧美娜静淑惠珠翠雅芝玉萍红娥玲芬芳燕彩春菊勤珍贞莉兰凤洁梅琳素云莲真环雪荣爱妹"
      u"霞香月莺媛艳筠柔竹霭凝晓欢霄枫芸菲寒伊亚宜可姬舒影荔枝思丽秀娟英华慧巧美娜静淑惠珠翠雅芝玉萍红娥玲芬"
      u"芳燕彩春菊勤珍贞莉兰凤洁梅琳素云莲真环雪荣爱妹霞香月莺媛艳瑞凡佳嘉琼桂娣叶璧璐娅琦晶妍茜秋珊莎锦黛青"
      u"倩婷姣婉娴瑾颖露瑶怡婵雁蓓纨仪荷丹蓉眉君琴蕊薇菁梦岚苑婕馨瑗琰韵融园艺咏卿聪澜纯毓悦昭冰爽琬茗羽希宁"
      u"欣飘育滢馥楠";
// clang-format on

constexpr std::string_view kNicknames[] = { "予我心安", "北城以念", "南风知我意", "Emperor(帝皇)", "浅笑嫣然",
    "半夏微凉", "孤岛听风", "清酒暖人心", "一曲长歌", "星河入梦", "陌上花开", "旧巷少年", "晚风拂柳", "山野千里",
    "云深不知处", "鹿与森林", "橘子汽水", "温柔本柔", "月下独酌", "青衫故人", "奶茶三分甜", "追风的人", "长街旧人",
    "雾里看花", "听雨阁", "小鱼干", "落日与晚风", "别来无恙", "南城旧事", "雪落无声", "墨染流年", "森屿暖树",
    "柠檬不萌", "今晚打老虎", "西瓜味夏天", "一只大橘猫", "萌萌哒的熊", "吃土少女", "快乐星球", "芒果布丁",
    "无敌小可爱", "咸鱼翻身", "暴走的萝卜", "起床困难户", "隔壁老王", "大魔王☆", "♪风之轻语", "¤幻影¤", "†夜行者†",
    "★流星★", "ゞ逆光ゞ", "☾月牙儿", "King丶少年", "Sunny天晴", "Lucky小七", "Mr丶不正经", "Angel丶泪", "Summer夏沫",
    "Forever丶远", "Dream丶追", "Echo回声", "Smile丶笑", "风吹麦浪", "竹马青梅", "海的那边", "梦里花落", "初雪未融",
    "烟雨江南", "樱花树下", "银河摆渡人", "向日葵的微笑", "蓝色多瑙河", "糖果屋", "冬日暖阳", "夜空最亮的星",
    "花生和豆奶", "予我心安", "南风知我意", "Emperor", "浅笑", "半夏微凉" };

std::vector<SeededRandom> repeatable; // the last one draws

// Takes one UTF-16 unit and turns it into UTF-8. This needs tables whose characters fit in one
// unit; a surrogate pair would be cut in half.
std::string Pick(std::u16string_view letters)
{
    const auto place = static_cast<size_t>(Util::RandomRange(static_cast<int32_t>(letters.size())));
    return Text::FromUtf16(letters.substr(place, 1));
}

// Moves each element into a bucket near its old place, then empties the buckets from first to
// last. The generator is passed by value, so the draws here don't advance the caller's copy.
std::vector<size_t> Mix(float rand, size_t count, SeededRandom random)
{
    const int last = static_cast<int>(count) - 1;
    // The width of the range an element may land in: 10 elements with `rand` 0.5 give 5. A width
    // of 0 or 1 leaves the order as it was.
    const int window = static_cast<int>(static_cast<float>(count) * rand);
    std::vector<std::vector<size_t>> buckets(count);
    for (int i = 0; i <= last; ++i) {
        buckets[static_cast<size_t>(i)].push_back(static_cast<size_t>(i));
    }
    for (int i = 0; i <= last; ++i) {
        // With 10 elements and a width of 5, element 4 gets the range 2 to 7. At the end of the
        // list the range is cut: element 9 gets 7 to 9.
        int low = std::max(0, i - window / 2);
        int high = low + window;
        if (high > last) {
            high = last;
            low = std::max(0, high - window / 2);
        }
        // The share stays below 1, so the target stays below `high` unless the range is a single
        // place.
        const float share = static_cast<float>(random.Next(0, 999)) / 1000;
        const int target = low + static_cast<int>(share * static_cast<float>(high - low));
        auto& from = buckets[static_cast<size_t>(i)];
        // The front is still element i itself, since earlier elements that moved here were added
        // behind it.
        const size_t element = from.front();
        from.erase(from.begin());
        buckets[static_cast<size_t>(target)].push_back(element);
    }
    std::vector<size_t> order;
    for (auto& bucket : buckets) {
        while (!bucket.empty()) {
            // Elements that landed in the same bucket leave it in random order; otherwise they
            // would keep the order of their arrival.
            const auto drawn = bucket.begin() + random.Next(0, static_cast<int32_t>(bucket.size()));
            order.push_back(*drawn);
            bucket.erase(drawn);
        }
    }
    return order;
}

}

namespace Util {

RepeatableRandom::RepeatableRandom(int32_t seed) { repeatable.emplace_back(seed); }
// Removes the newest generator, whichever object is ending, so these objects must end in the
// reverse order of their creation, as nested scopes do.
RepeatableRandom::~RepeatableRandom() { repeatable.pop_back(); }

int32_t RandomRange(int32_t max)
{
    // A remainder by 0 is undefined, so an empty range is answered first, without using up a draw.
    if (max == 0) {
        return 0;
    }
    if (!repeatable.empty()) {
        return repeatable.back().Next() % max;
    }
    const Bytes bytes = Cipher::Random(sizeof(int32_t));
    int32_t value = 0;
    std::memcpy(&value, bytes.data(), sizeof value);
    // The bytes may form a negative number, whose remainder is negative too: -7 % 5 is -2, which
    // becomes 2. The 64-bit step keeps the lowest int32 divided by -1 from overflowing.
    return static_cast<int32_t>(std::abs(int64_t { value } % max));
}

int32_t RandomRange(int32_t min, int32_t max) { return min + RandomRange(max - min); }

int GetDefaultRandom() { return RandomRange(100); }

std::string GetRandomString(int length, bool useNum, bool useLow, bool useUpp, bool useSpe, std::string_view custom)
{
    // The pool may hold a character twice, once from `custom` and once from a chosen kind; it is
    // then twice as likely.
    std::string letters(custom);
    const auto add = [&](bool wanted, char first, char last) {
        for (char letter = first; wanted && letter <= last; ++letter) {
            letters += letter;
        }
    };
    add(useNum, '0', '9');
    add(useLow, 'a', 'z');
    add(useUpp, 'A', 'Z');
    // ASCII punctuation lies in four ranges around the digits and letters, 15 + 7 + 6 + 4 = 32
    // characters. The space before '!' is left out.
    add(useSpe, '!', '/');
    add(useSpe, ':', '@');
    add(useSpe, '[', '`');
    add(useSpe, '{', '~');
    std::string text;
    for (int i = 0; i < length && !letters.empty(); ++i) {
        text += letters[static_cast<size_t>(RandomRange(static_cast<int32_t>(letters.size())))];
    }
    return text;
}

std::string RandomName(int type)
{
    // The upper bound is excluded, so this gives 1 or 2. Types other than 0, 1 and 2 end in an
    // empty name.
    type = type == 0 ? RandomRange(1, 3) : type;
    if (type != 1 && type != 2) {
        return "";
    }
    const std::u16string_view given = type == 1 ? kMaleNames : kFemaleNames;
    const std::string name = Pick(kFamilyNames) + Pick(given);
    // Half of the names get a second given character. It is drawn independently and may equal the
    // first.
    return RandomRange(2) == 1 ? name : name + Pick(given);
}

std::string RandomNameAI()
{
    constexpr int kCaption = 10211;
    if (RandomRange(2) == 1) {
        // Ten digits don't fit in the int32_t that RandomRange returns, so nine digits without a
        // leading zero and one more digit are drawn separately.
        return GetLanguageStr(kCaption) + ToText(RandomRange(100'000'000, 999'999'999)) + ToText(RandomRange(10));
    }
    return std::string(kNicknames[RandomRange(static_cast<int32_t>(std::size(kNicknames)))]);
}

std::vector<size_t> ShuffleOrder(float rand, size_t count, int seed) { return Mix(rand, count, SeededRandom(seed)); }

std::vector<size_t> ShuffleOrder(float rand, size_t count)
{
    // Under a RepeatableRandom the seed itself is drawn from it, which makes the shuffle
    // repeatable as well.
    return ShuffleOrder(
        rand, count, !repeatable.empty() ? repeatable.back().Next() : GetCurrentDateTime().Millisecond());
}

}
