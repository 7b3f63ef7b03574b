/*
 * Describes the rows of the sound, particle and texture tables and names the file of each. The row
 * classes list their fields in `Columns()`, through which `BaseTableReader` can handle different
 * row types alike. Only the last table adds a lookup of its own, which searches by content instead
 * of by id.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataSound : public BaseTableData {
public:
    uint32_t id = 0;
    std::string file_name, file_name_addition;
    float volume = 0;

    // Returns a view of a static array, so the call copies nothing and the span stays valid.
    static std::span<const Column> Columns()
    {
        using Row = DataSound;
        static const Column columns[] = { &Row::id, &Row::file_name, &Row::file_name_addition, &Row::volume };
        return columns;
    }
};

class TableSound : public BaseTableReader<DataSound> {
public:
    static TableSound& Instance();
    // The names in this header follow no common pattern of case or word order, so take each one
    // from here and don't derive it from the class.
    std::string_view FileName() const override { return "soundTable"; }
};

class DataParticle : public BaseTableData {
public:
    uint32_t id = 0;
    std::string file_name;

    static std::span<const Column> Columns()
    {
        using Row = DataParticle;
        static const Column columns[] = { &Row::id, &Row::file_name };
        return columns;
    }
};

class TableParticle : public BaseTableReader<DataParticle> {
public:
    static TableParticle& Instance();
    std::string_view FileName() const override { return "tableParticle"; }
};

class DataTextureMainAsset : public BaseTableData {
public:
    // The fields of this row begin with capitals, unlike those of the other rows here, so code
    // that uses `id` doesn't fit it.
    uint32_t Id = 0;
    std::string TextureName, TextureUrl, Group;
    int32_t TypeId = 0;
    std::string MD5;

    static std::span<const Column> Columns()
    {
        using Row = DataTextureMainAsset;
        static const Column columns[]
            = { &Row::Id, &Row::TextureName, &Row::TextureUrl, &Row::Group, &Row::TypeId, &Row::MD5 };
        return columns;
    }
};

class TableTextureMainAsset : public BaseTableReader<DataTextureMainAsset> {
public:
    static TableTextureMainAsset& Instance();
    std::string_view FileName() const override { return "TextureMainAssets"; }
};

class DataTexture : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t objID = 0, objType = 0, state = 0;
    std::string path;

    static std::span<const Column> Columns()
    {
        using Row = DataTexture;
        // The object's id stands before its type here, while `GetTexturePath` takes the type
        // first. All of them are plain integers, so the compiler won't notice a swap.
        static const Column columns[] = { &Row::id, &Row::objID, &Row::objType, &Row::state, &Row::path };
        return columns;
    }
};

class TableTexture : public BaseTableReader<DataTexture> {
public:
    static TableTexture& Instance();
    std::string_view FileName() const override { return "textureTable"; }

    /// The texture of a field object in a state of damage; empty when it has none. `type` is an `ItemTextureType`.
    std::string GetTexturePath(int type, int objID, int state) const;
};
